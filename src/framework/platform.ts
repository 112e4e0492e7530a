/** Tells when the phone's services can be used. In a browser that is as soon as it draws. */
export class Platform {
  async ready() {
    await new Promise(requestAnimationFrame);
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

/** What the shell document shows until the app is there. */
export class SplashScreen {
  hide() {
    document.querySelector('#splash-screen')?.remove();
  }
}
