namespace Corvane.Network;

/// <summary>Settings for links into the game. Tools that create links need the same values.</summary>
public sealed class LinkSettings
{
    /// <summary>The start of each link, before the payload.</summary>
    public string Address { get; set; } = "";

    /// <summary>The password with which the payload is encrypted. If it is empty, the game ignores links.</summary>
    public string Password { get; set; } = "";
}
