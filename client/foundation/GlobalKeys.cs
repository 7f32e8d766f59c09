namespace Corvane;

/// <summary>Texts that many screens use. Players see the wording in <c>content/*.json</c>. The wording in this class is only a hint for translators.</summary>
/// <remarks>A text's key is usually the name of its field, as in "UI.Ok". When the game starts, tables get a text for each value of their type.</remarks>
[LocalizationPrefix("UI")]
public static class GlobalKeys
{
    public static readonly LkeyCollection<CurrencyType> Currency = [];

    /// <summary>Descriptions of what the currencies are used for.</summary>
    public static readonly LkeyCollection<CurrencyType> CurrencyDesc = [];

    // Numbers. Those that can be large are passed as LString, which separates the thousands with spaces.
    public static readonly Lkey<int> LevelNumber = "Level [level]";
    public static readonly Lkey<int> Percentage = "[value]%";
    public static readonly Lkey<int> PlusPercent = "+[value]%";
    public static readonly Lkey<LString> PlusValue = "+[value]";
    public static readonly Lkey PlusOne = "+1";
    public static readonly Lkey<LString> MinusValue = "−[value]";
    public static readonly Lkey<float> XValue = "× [value]"; // How many of something there are.
    public static readonly Lkey<float> XValueMerged = "×[value]"; // Multipliers and amounts on icons.
    public static readonly Lkey<LString, LString> Relative = "[0]/[1]";
    public static readonly Lkey<LString, LString, LString> RelativeWithColor = "<color=[2]>[0]</color>/[1]";
    public static readonly Lkey<LString> RelativeTip = "/[value]"; // The end of a Relative text, if it has a label of its own.
    public static readonly Lkey<LString> RelativeTipInverse = "[value]/"; // The beginning of a Relative text, if it has a label of its own.

    // Buttons
    public static readonly Lkey Ok = "OK";
    public static readonly Lkey Cancel = "Cancel";
    public static readonly Lkey Yes = "Yes";
    public static readonly Lkey No = "No";
    public static readonly Lkey Back = "Back";
    public static readonly Lkey Continue = "Continue";
    public static readonly Lkey Play = "Play";
    public static readonly Lkey Watch = "Watch";
    public static readonly Lkey Repeat = "Again";
    public static readonly Lkey Restart = "Restart";
    public static readonly Lkey Tryagain = "Try again";
    public static readonly Lkey Buy = "Buy";
    public static readonly Lkey Upgrade = "Upgrade";
    public static readonly Lkey Collect = "Collect";
    public static readonly Lkey Show = "Show";
    public static readonly Lkey ShowCaps = "Show"; // Can be worded differently on buttons that lead to something that is missing.

    // Labels and headings
    public static readonly Lkey Experience = "Experience";
    public static readonly Lkey Unknown = "Unknown";
    public static readonly Lkey Reward = "Reward";
    public static readonly Lkey Awards = "Rewards:";
    public static readonly Lkey Complete = "Done";
    public static readonly Lkey Free = "Free";
    public static readonly Lkey New = "New!";
    public static readonly Lkey Attention = "Just a moment!";
    public static readonly Lkey TapToContinue = "Click to continue";
    public static readonly Lkey StoreGiftTitle = ("Misc.PreorderSystem.PreorderTitle", "A gift for you!");
    public static readonly Lkey StoreGiftDesc = ("Misc.PreorderSystem.PreorderDescription", "Thank you for being with us!");

    // Messages for when the game can't continue
    public static readonly Lkey DisconnectTitle = "Internet connection"; // The connection has ended, or the device is offline.
    public static readonly Lkey DisconnectMessage = "The connection to the server has been lost.\nPlease check your internet connection and restart the game.";
    public static readonly Lkey TechnicalDifficultiesTitle = "Technical difficulties"; // The start has failed for an unknown reason.
    public static readonly Lkey TechnicalDifficultiesMessage = "Please restart the game or try again later.\nWe apologize for the inconvenience.";
    public static readonly Lkey MaintenanceTitle = "Under maintenance";
    public static readonly Lkey MaintenanceMessage =
        "The game servers are down for maintenance.<br>We apologize for the inconvenience. Please come back a little later.";
    public static readonly Lkey ClientExceptionTitle = "Something went wrong"; // An unexpected error has occurred during the game.
    public static readonly Lkey ClientExceptionMessage = "There has been a technical error. Please reload the game to fix it.";
    public static readonly Lkey SystemErrorTitle = "Something went wrong"; // The server can't be reached, or has refused the login.
    public static readonly Lkey SystemErrorMessage = "Please check your internet connection. Then restart the game or contact Customer Support.";
    public static readonly Lkey BundleErrorTitle = "Part of the game is missing";
    public static readonly Lkey BundleErrorMessage =
        "Some game files could not be loaded. Check your internet connection and the free space on your device, then try again.";

    /// <summary>The text of the message that appears if a link into the game can't be opened.</summary>
    public static readonly LkeyCollection<DeeplinkType> AppStorePromoUnavailable =
        new() { { DeeplinkType.Desc, "This event isn't open yet. Look in again a little later." } };

    /// <summary>Short texts for requirements, such as "Level 5".</summary>
    public static readonly LkeyCollection<Requirement.Type, int> RequirementTypes = new()
    {
        { Requirement.Type.Population, "[value] people" },
        { Requirement.Type.District, "District [value]" },
        { Requirement.Type.Prosperity, "[value] hearts" },
        { Requirement.Type.Level, "Level [value]" },
        { Requirement.Type.Limit, "You have them all" },
    };

    /// <summary>The texts of the badges on special offers.</summary>
    public static readonly LkeyCollection<PromoTicketType, int> PromoTicket = new()
    {
        { PromoTicketType.None, "" },
        { PromoTicketType.Discount, "[value]% off" },
        { PromoTicketType.Xn, "×[value]" },
        { PromoTicketType.PlusPercent, "+[value]%" },
        { PromoTicketType.Special, "Special!" },
        { PromoTicketType.New, "New" },
        { PromoTicketType.More, "More" },
        { PromoTicketType.Profit, "You save [value]%" },
    };

    /// <summary>The captions of buttons that connect and disconnect an account of another service. Translators can name the service.</summary>
    public static readonly LkeyCollection<SocialType> LogIn = ForEachService("Sign in"), LogOut = ForEachService("Sign out");

    // Translated texts that no screen uses yet. "Donwload" must stay misspelled, because the content files use it as the key of the text.
    public static readonly Lkey<int> UpgradeToLevel = "Upgrade to level [level]";
    public static readonly Lkey<int> PopulationInProgress = "People who will move into the houses under construction: [value]";
    public static readonly Lkey<LString, LString> PlusAmount = "+[1] [0]";
    public static readonly Lkey Delimiter = "/";
    public static readonly Lkey Empty = "";
    public static readonly Lkey All = "All";
    public static readonly Lkey BuyFor = "Buy for";
    public static readonly Lkey BuyNow = "Buy now";
    public static readonly Lkey Cooldown = "Ready in";
    public static readonly Lkey Current = "Now:";
    public static readonly Lkey Discount = "off";
    public static readonly Lkey Donwload = "Download";
    public static readonly Lkey NeedForceUpdateTitle = "Time for an update";
    public static readonly Lkey NeedForceUpdateMessage = "Install the latest version of the game to continue playing!";
    public static readonly Lkey Next = "Next";
    public static readonly Lkey Open = "Open";
    public static readonly Lkey Quit = "Quit";
    public static readonly Lkey Sale = "Sale";
    public static readonly Lkey Send = "Send";
    public static readonly Lkey UnknownError = "Something unexpected has happened";

    /// <summary>The texts of <see cref="AppStorePromoUnavailable"/>.</summary>
    public enum DeeplinkType { Desc = 0 }

    static LkeyCollection<SocialType> ForEachService(string text) => new()
    {
        { SocialType.Facebook, text },
        { SocialType.AppleId, text },
        { SocialType.GoogleAuth, text },
        { SocialType.GooglePlayGameServices, text },
    };
}
