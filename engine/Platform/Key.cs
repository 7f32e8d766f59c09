namespace Engine;

/// <summary>The keys of the keyboard, named by what is printed on them, not by their position.</summary>
/// <remarks>A focused text field uses all keys from <see cref="A"/> to <see cref="Backquote"/>, so add keys that type a character between them.</remarks>
public enum Key
{
    None, Escape, Enter, Space, Tab, Backspace, Delete, Insert, Home, End, PageUp, PageDown, Left, Right, Up, Down,
    Shift, Control, Alt, Command, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9, Minus, Equal, Comma, Period, Slash, Backquote,
}
