namespace Corvane;

// The addresses of the web pages that buttons in the game open. Without an address, most of these buttons are hidden.
public partial class GlobalConfigs
{
    /// <summary>The privacy policy. New players can read it before they agree to it.</summary>
    public string policyURL = "";

    /// <summary>The terms of use. New players can read them before they agree to them.</summary>
    public string rulesURL = "";

    /// <summary>The game's page in a social network. The settings screen has a button for it.</summary>
    public string fbURL = "";

    /// <inheritdoc cref="fbURL"/>
    public string instaURL = "";

    /// <summary>The page in a store for Farrowind, another game that this one advertises. Its button isn't hidden if the address is empty.</summary>
    public string farrowindAppPromoURL = "";

    /// <summary>The code that brings players a gift in Farrowind. They see it next to the button for <see cref="farrowindAppPromoURL"/>.</summary>
    /// <remarks>Marked as obsolete for the game's designers, but the advertisement still needs it.</remarks>
    [ObsoleteMark]
    public string farrowindPromoCode = "";
}
