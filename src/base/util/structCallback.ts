// The record through which a native host bridge calls back.

/** Takes any function: each bridge knows what it passes to which slot. */
type HostCallback = (...args: never[]) => unknown;

export class structCallback {
  /** Receiver of `fun`; for a native socket also of `fun2` and `fun3`. */
  ptr: unknown = null;
  /** Completion, OK button, socket connected. */
  fun: HostCallback | null = null;
  ptr2: unknown = null;
  /** Cancel button, socket data received. */
  fun2: HostCallback | null = null;
  ptr3: unknown = null;
  /** Socket closed. */
  fun3: HostCallback | null = null;
  process_ptr: unknown = null;
  /** Download progress. */
  process_fun: HostCallback | null = null;
  /** The native object, such as a socket's number. */
  id = -1;
  /** Handed back to the callback, as is `ptr_param`. */
  int_param = -1;
  ptr_param: unknown = null;
}
