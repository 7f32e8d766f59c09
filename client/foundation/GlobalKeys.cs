namespace Corvane;

/// <summary>Texts that many screens share.</summary>
[LocalizationPrefix("UI")]
public static class GlobalKeys
{
    /// <summary>Names of the currencies.</summary>
    public static readonly LkeyCollection<CurrencyType> Currency = [];

    /// <summary>What the currencies are good for.</summary>
    public static readonly LkeyCollection<CurrencyType> CurrencyDesc = [];

    /// <summary>What the player still lacks, in a few words.</summary>
    public static readonly LkeyCollection<Requirement.Type, int> RequirementTypes = new()
    {
        { Requirement.Type.Population, "Population: [value]" },
        { Requirement.Type.District, "District: [value]" },
        { Requirement.Type.Prosperity, "Prosperity: [value]" },
        { Requirement.Type.Level, "Level: [value]" },
        { Requirement.Type.Limit, "Limit reached" },
    };

    public static readonly Lkey Experience = "Experience";
    public static readonly Lkey Unknown = "Unknown";
    public static readonly Lkey Attention = "Warning!";
    public static readonly Lkey Reward = "Reward";
    public static readonly Lkey Free = "Free";
    public static readonly Lkey Ok = "Ok";
    public static readonly Lkey Cancel = "Cancel";
    public static readonly Lkey Yes = "Yes";
    public static readonly Lkey No = "No";
    public static readonly Lkey Restart = "Restart";
    public static readonly Lkey ShowCaps = "SHOW";
    public static readonly Lkey<int> LevelNumber = "Level [level]";
    public static readonly Lkey<float> Percentage = "[value]%";
    public static readonly Lkey<float> PlusValue = "+[value]";
    public static readonly Lkey<float, float> Relative = "[0]/[1]";
    public static readonly Lkey<float, float, LString> RelativeWithColor = "<color=[2]>[0]</color>/[1]";
    public static readonly Lkey<LString> RelativeTip = "/[value]";
    public static readonly Lkey<LString> RelativeTipInverse = "[value]/";
    public static readonly Lkey Tryagain = "Try again";
    public static readonly Lkey DisconnectTitle = "Internet connection";
    public static readonly Lkey DisconnectMessage = "The connection to the server has been lost.\nPlease check your internet connection and restart the game.";
    public static readonly Lkey TechnicalDifficultiesTitle = "Technical difficulties";
    public static readonly Lkey TechnicalDifficultiesMessage = "Please restart the game or try again later.\nWe apologize for the inconvenience.";
    public static readonly Lkey SystemErrorTitle = "System exception";
    public static readonly Lkey SystemErrorMessage = "Please check the Internet connection on your device. Then restart the game or contact Customer Support";
    public static readonly Lkey ClientExceptionTitle = "Client exception";
    public static readonly Lkey ClientExceptionMessage = "There has been a technical error. Please reload the game to fix it.";
}
