namespace Corvane;

/// <summary>Texts that many screens share. The wording here only tells what is meant.</summary>
[LocalizationPrefix("UI")]
public static class GlobalKeys
{
    /// <summary>Names of the currencies.</summary>
    public static readonly LkeyCollection<CurrencyType> Currency = [];

    /// <summary>What the currencies are good for.</summary>
    public static readonly LkeyCollection<CurrencyType> CurrencyDesc = [];

    public static readonly Lkey Experience = "Experience";
    public static readonly Lkey Unknown = "Unknown";
    public static readonly Lkey Upgrade = "Upgrade";
    public static readonly Lkey Attention = "Warning!";
    public static readonly Lkey Watch = "Watch";

    // Numbers
    public static readonly Lkey<float> Percentage = "[value]%";
    public static readonly Lkey<float> PlusValue = "+[value]";
    public static readonly Lkey<float> PlusPercent = "+[value]%";
    public static readonly Lkey<float> XValue = "× [value]";
    public static readonly Lkey<float> XValueMerged = "×[value]";
    public static readonly Lkey<LString, int> PlusAmount = "+[1] [0]";
    public static readonly Lkey<float, float> Relative = "[0]/[1]";
    public static readonly Lkey<float, float, LString> RelativeWithColor = "<color=[2]>[0]</color>/[1]";
    public static readonly Lkey<LString> RelativeTip = "/[value]";
    public static readonly Lkey<LString> RelativeTipInverse = "[value]/";
    public static readonly Lkey<int> LevelNumber = "Level [level]";
    public static readonly Lkey<int> UpgradeToLevel = "Upgrade to level [level]";
    public static readonly Lkey<int> PopulationInProgress = "Население, которое добавят строящиеся дома: [value]";

    // Buttons and other single words
    public static readonly Lkey Complete = "Complete";
    public static readonly Lkey Reward = "Reward";
    public static readonly Lkey Ok = "Ok";
    public static readonly Lkey Cancel = "Cancel";
    public static readonly Lkey Play = "Play";
    public static readonly Lkey Continue = "Continue";
    public static readonly Lkey Quit = "Quit";
    public static readonly Lkey Yes = "Yes";
    public static readonly Lkey No = "No";
    public static readonly Lkey Repeat = "Repeat";
    public static readonly Lkey Restart = "Restart";
    public static readonly Lkey Buy = "Buy";
    public static readonly Lkey BuyFor = "Buy for";
    public static readonly Lkey BuyNow = "Buy now";
    public static readonly Lkey All = "All";
    public static readonly Lkey Empty = "";
    public static readonly Lkey TapToContinue = "Tap to continue";
    public static readonly Lkey Free = "Free";
    public static readonly Lkey Back = "Back";
    public static readonly Lkey Show = "Show";
    public static readonly Lkey ShowCaps = "SHOW";
    public static readonly Lkey Cooldown = "Cooldown";
    public static readonly Lkey New = "NEW!";
    public static readonly Lkey PlusOne = "+1";
    public static readonly Lkey Delimiter = "/";
    public static readonly Lkey Next = "Next";
    public static readonly Lkey Send = "Send";
    public static readonly Lkey Current = "Current:";
    public static readonly Lkey Collect = "Collect";
    public static readonly Lkey Discount = "OFF";
    public static readonly Lkey Sale = "Sale";
    public static readonly Lkey Open = "Open";
    public static readonly Lkey Awards = "Awards:";
    public static readonly Lkey UnknownError = "Unknown Error";

    public static readonly Lkey StoreGiftTitle = ("Misc.PreorderSystem.PreorderTitle", "You got the gift!");
    public static readonly Lkey StoreGiftDesc = ("Misc.PreorderSystem.PreorderDescription", "Thank you for being with us!");

    public static readonly LkeyCollection<DeeplinkType> AppStorePromoUnavailable = new()
    {
        { DeeplinkType.Desc, "Это событие будет доступно позже. Приносим извинения за доставленные неудобства." },
    };

    /// <summary>What the player still lacks, in a few words.</summary>
    public static readonly LkeyCollection<Requirement.Type, int> RequirementTypes = new()
    {
        { Requirement.Type.Population, "Population: [value]" },
        { Requirement.Type.District, "District: [value]" },
        { Requirement.Type.Prosperity, "Prosperity: [value]" },
        { Requirement.Type.Level, "Level: [value]" },
        { Requirement.Type.Limit, "Limit reached" },
    };

    // When the game can't go on. The misspelled name is that of the text in all languages.
    public static readonly Lkey Donwload = "Download";
    public static readonly Lkey Tryagain = "Try again";
    public static readonly Lkey NeedForceUpdateTitle = "Update required";
    public static readonly Lkey NeedForceUpdateMessage = "Install the latest version of the game to continue playing!";
    public static readonly Lkey DisconnectTitle = "Internet connection";
    public static readonly Lkey DisconnectMessage = "The connection to the server has been lost.\nPlease check your internet connection and restart the game.";
    public static readonly Lkey TechnicalDifficultiesTitle = "Technical difficulties";
    public static readonly Lkey TechnicalDifficultiesMessage = "Please restart the game or try again later.\nWe apologize for the inconvenience.";
    public static readonly Lkey MaintenanceTitle = "Under maintenance";
    public static readonly Lkey MaintenanceMessage = "The game servers are down for maintenance.<br>We apologize for the inconvenience. Please come back a little later.";
    public static readonly Lkey ClientExceptionTitle = "Client exception";
    public static readonly Lkey ClientExceptionMessage = "There has been a technical error. Please reload the game to fix it.";
    public static readonly Lkey SystemErrorTitle = "System exception";
    public static readonly Lkey SystemErrorMessage = "Please check the Internet connection on your device. Then restart the game or contact Customer Support";
    public static readonly Lkey BundleErrorTitle = "Bundle error exception";
    public static readonly Lkey BundleErrorMessage = "Bundle error";

    /// <summary>Badges on offers.</summary>
    public static readonly LkeyCollection<PromoTicketType, int> PromoTicket = new()
    {
        { PromoTicketType.None, "" },
        { PromoTicketType.Discount, "[value]% OFF" },
        { PromoTicketType.Xn, "×[value]" },
        { PromoTicketType.PlusPercent, "+[value]%" },
        { PromoTicketType.Special, "Special!" },
        { PromoTicketType.New, "NEW" },
        { PromoTicketType.More, "MORE" },
        { PromoTicketType.Profit, "PROFIT [value]%" },
    };

    public static readonly LkeyCollection<SocialType> LogIn = new()
    {
        { SocialType.Facebook, "Войти" },
        { SocialType.AppleId, "Войти в AppleId" },
        { SocialType.GoogleAuth, "Войти в Google" },
        { SocialType.GooglePlayGameServices, "Войти в Google Play" },
    };

    public static readonly LkeyCollection<SocialType> LogOut = new()
    {
        { SocialType.Facebook, "Выйти" },
        { SocialType.AppleId, "Выйти в AppleId" },
        { SocialType.GoogleAuth, "Выйти в Google" },
        { SocialType.GooglePlayGameServices, "Выйти в Google Play" },
    };

    /// <summary>Where a link into the game leads.</summary>
    public enum DeeplinkType
    {
        Desc = 0,
    }
}
