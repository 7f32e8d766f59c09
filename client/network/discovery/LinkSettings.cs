namespace Corvane.Network;

/// <summary>Links into the game. Whoever makes them needs the same.</summary>
public sealed class LinkSettings
{
    /// <summary>Before the payload.</summary>
    public string Address { get; set; } = "";

    /// <summary>Without one there are no links.</summary>
    public string Password { get; set; } = "";
}
