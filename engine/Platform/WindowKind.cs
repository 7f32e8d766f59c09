namespace Engine;

enum WindowKind
{
    Visible,

    /// <summary>Draws into memory and needs no display. On Windows, draws in a hidden window. Used by tests.</summary>
    Offscreen,

    /// <summary>Handles events, but draws nothing. Used by tests that need no pictures.</summary>
    Undrawn,
}
