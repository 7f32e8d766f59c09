using Corvane.Spending;

namespace Corvane.Gui.Spending;

// Chooses what the popup tells a player who lacks certain items, and where its button leads.
public sealed partial class NotEnoughResourcesPopup
{
    // The headers. The name of each text is also its key in the translations, so it can't change.
    static readonly Lkey NotEnough = "Almost there!";
    static readonly Lkey NotEnoughCash = "Not enough diamonds";
    static readonly Lkey NotEnoughMoney = "Not enough coins";
    static readonly Lkey NotEnoughStars = "Not enough lamp oil";
    static readonly Lkey NotEnoughRuby = "Not enough rubies";
    static readonly Lkey NotEnoughCompasses = "Not enough compasses";
    static readonly Lkey NotEnoughGoldenFeed = "Not enough golden feed";

    // The sentences below the header, which tell where the items come from.
    static readonly Lkey BuyTip = "Something is still missing. Find it yourself, or buy it with diamonds.";
    static readonly Lkey BuyCashTip = "Every new level brings some.";
    static readonly Lkey BuyMoneyTip = "Deliver a few orders: each one brings coins.";
    static readonly Lkey BuyRecycleTip = "The sorting yard makes them from old things. You can also buy them with diamonds.";
    static readonly Lkey GotoOrderboard = "Every order that you deliver brings some.";
    static readonly Lkey GetRuby = "Rubies turn up in the sorting yard.";
    static readonly Lkey GetSilverCompass = "Complete all bureau orders in time: William's chest holds compasses.";
    static readonly Lkey GetGoldCompass = "One lies in William's chest. The rarest decorations, found twice, bring more.";

    /// <summary>Also shown by the pens, if the player has no golden feed for the animals.</summary>
    public static readonly Lkey GetGoldenFeed = "Golden feed comes as a reward now and then.";

    /// <summary>The kinds of missing items, each with its own texts.</summary>
    public enum ScreenType
    {
        /// <summary>Items that the player can buy for diamonds.</summary>
        Default = 0,
        NotEnoughCash = 1,
        NotEnoughMoney = 2,

        /// <summary>Lamp oil, which the actions of tales cost.</summary>
        NotEnoughStars = 3,
        NotEnoughRuby = 4,
        NotEnoughCompasses = 5,
        NotEnoughGoldenFeed = 6,
        NotEnoughEventShopCurrency = 7,
    }

    /// <summary>What the popup tells the player.</summary>
    /// <param name="Source">Takes the player to the source of the items. Null if the popup sells them, or if their source is still locked.</param>
    readonly record struct Advice(ScreenType Type, LString Header, LString Tip, Func<Task>? Source);

    /// <summary>Chooses the texts and the source by the first item that the player needs. The others usually come from the same source.</summary>
    static Advice GetAdvice(Data data)
    {
        var item = data.FirstStack;
        // Coins and diamonds aren't sold here: the popup leads to the bank. Callers never mix them with other items.
        bool isOnlyCurrency = data.IsOnce(StackType.Currency);
        var type = isOnlyCurrency && item.IsCurrency(CurrencyType.Money) ? ScreenType.NotEnoughMoney
            : isOnlyCurrency && item.IsCurrency(CurrencyType.Cash) ? ScreenType.NotEnoughCash
            : item.specialItem?.Equals(GlobalConfigs.Instance.items.goldenFeed) == true ? ScreenType.NotEnoughGoldenFeed
            : Origins.Of(item)?.Shortage ?? ScreenType.Default;
        return type switch
        {
            ScreenType.NotEnoughCash => new(type, NotEnoughCash, BuyCashTip, () => ShowBank(BankType.Cash)),
            ScreenType.NotEnoughMoney => new(type, NotEnoughMoney, BuyMoneyTip, () => ShowBank(BankType.Money)),
            ScreenType.NotEnoughGoldenFeed => new(type, NotEnoughGoldenFeed, GetGoldenFeed, () => ShowBank(BankType.Cash)),
            ScreenType.NotEnoughStars => new(type, NotEnoughStars, GotoOrderboard, FindOrigin()),
            ScreenType.NotEnoughRuby => new(type, NotEnoughRuby, GetRuby, FindOrigin()),
            ScreenType.NotEnoughCompasses when item.itemId == ArchitectureBureauData.Instance.silverCompass.itemId =>
                new(type, NotEnoughCompasses, GetSilverCompass, FindOrigin()),
            ScreenType.NotEnoughCompasses => new(type, NotEnoughCompasses, GetGoldCompass, FindOrigin()),
            // Each currency of an event shop has texts of its own.
            ScreenType.NotEnoughEventShopCurrency =>
                new(type, item.specialItem!.notEnoghResourcesHeader, item.specialItem!.notEnoughResourcesDesc, FindOrigin()),
            _ => new(type, NotEnough, item.item?.category == ItemData.Category.RecycleMaterials ? BuyRecycleTip : BuyTip, Source: null),
        };

        Task ShowBank(BankType bank) => ScreenController.Screen<BankScreen>().Show(new BankScreen.Data(bank, data.location));

        Func<Task>? FindOrigin() => Origins.Of(item) is { IsOpen: true } origin ? () => origin.Show(item, needTap: true) : null;
    }
}
