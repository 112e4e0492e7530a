/** Waits until the browser has painted the next frame. */
export const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));

/** Tells when the phone's services can be used. In a browser that is when it has drawn the app. */
export class Platform {
  async ready() {
    await painted();
  }
}

/** The phone's bar with clock and battery, which a browser colours by the document's theme colour. */
export class StatusBar {
  #themeColor = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]')!;
  #defaultColor = this.#themeColor.content;

  styleDefault() {
    this.#themeColor.content = this.#defaultColor;
  }
}

/** The first screen, which the shell document shows until the app is there. It keeps the last tap that it got. */
export class SplashScreen {
  hide() {
    const firstScreen = document.querySelector<HTMLElement & { lastTap?: PointerEvent }>('#splash-screen')!;
    firstScreen.remove();
    const { lastTap } = firstScreen;
    if (lastTap) document.elementFromPoint(lastTap.clientX, lastTap.clientY)?.closest<HTMLElement>('nav-controller button')?.click();
  }
}
