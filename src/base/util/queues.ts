// First-in, first-out containers.

/** A queue that, when full, drops its oldest element to take a new one. */
export class Queue<T> {
  private readonly oldestFirst: T[] = [];
  private readonly bound: number;

  constructor(bound = 0) {
    this.bound = bound;
  }

  Push(element: T | null | undefined): boolean {
    if (element === null || element === undefined) return false;
    if (this.bound > 0 && this.Size() >= this.bound) this.Pop();
    this.oldestFirst.push(element);
    return true;
  }

  Pop(): T | undefined {
    return this.oldestFirst.shift();
  }

  Size(): number {
    return this.oldestFirst.length;
  }

  Empty(): boolean {
    return this.Size() === 0;
  }

  Clear(): void {
    this.oldestFirst.length = 0;
  }
}

export class Deque<T> {
  /** Every `push_back` since the last `clear`; popping does not lower it. */
  count = 0;
  private readonly elements: T[] = [];

  push_back(element: T): void {
    this.elements.push(element);
    this.count++;
  }

  pop_front(): T | null {
    return this.elements.shift() ?? null;
  }

  pop_back(): T | null {
    return this.elements.pop() ?? null;
  }

  front(): T | null {
    return this.elements[0] ?? null;
  }

  Size(): number {
    return this.elements.length;
  }

  clear(): void {
    this.elements.length = 0;
    this.count = 0;
  }

  values(): T[] {
    return [...this.elements];
  }
}
