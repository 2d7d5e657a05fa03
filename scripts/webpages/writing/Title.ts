/** The title field. The Enter key adds no line break, but a long title wraps, and the field grows with it. */
export class Title {
  constructor(
    private field: HTMLTextAreaElement,
    private on: {edit(): void; leave(): void},
  ) {
    field.addEventListener('input', () => {
      this.fit();
      on.edit();
    });
    field.addEventListener('keydown', event => {
      // Safari sends the Enter key that ends a composition after `compositionend`, with this code
      if (event.key !== 'Enter' || event.isComposing || event.keyCode === 229) return;
      event.preventDefault();
      this.on.leave();
    });
    addEventListener('resize', () => this.fit());
  }

  get value() {
    return this.field.value.replace(/\s*\n\s*/g, ' ');
  }

  set value(text: string) {
    this.field.value = text;
    this.fit();
  }

  private fit() {
    this.field.style.height = 'auto';
    this.field.style.height = `${this.field.scrollHeight}px`;
  }
}
