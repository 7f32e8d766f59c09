namespace Engine;

enum WindowKind
{
    Visible,

    /// <summary>For tests: draws into memory, needs no display.</summary>
    Offscreen,

    /// <summary>For tests of rules: takes events, draws nothing.</summary>
    Undrawn,
}
