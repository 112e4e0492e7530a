/** Tells when the phone's services can be used. In a browser that is when it has drawn the app. */
export class Platform {
  async ready() {
    await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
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

/** The first screen, which the shell document shows until the app is there. */
export class SplashScreen {
  hide() {
    document.querySelector('#splash-screen')?.remove();
  }
}
