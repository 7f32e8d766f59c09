namespace Corvane;

// The web pages that the game can open.
public partial class GlobalConfigs
{
    // The buttons for these pages are hidden if the address is empty.

    public string policyURL = "";
    public string rulesURL = "";
    public string fbURL = "";
    public string instaURL = "";

    /// <summary>The web page of Farrowind, another game that this one advertises.</summary>
    public string farrowindAppPromoURL = "";

    /// <summary>The code that brings players a gift in Farrowind.</summary>
    [ObsoleteMark]
    public string farrowindPromoCode = "";
}
