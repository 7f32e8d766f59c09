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
        // The popup sells coins only together with other items. On their own, they lead to the bank.
        if (data.IsOnce(StackType.Currency) && item.IsCurrency(CurrencyType.Money))
            return new(ScreenType.NotEnoughMoney, NotEnoughMoney, BuyMoneyTip, () => ShowBank(BankType.Money));
        if (data.IsOnce(StackType.Currency) && item.IsCurrency(CurrencyType.Cash))
            return new(ScreenType.NotEnoughCash, NotEnoughCash, BuyCashTip, () => ShowBank(BankType.Cash));
        if (item.specialItem is { } feed && feed.Equals(GlobalConfigs.Instance.items.goldenFeed))
            return new(ScreenType.NotEnoughGoldenFeed, NotEnoughGoldenFeed, GetGoldenFeed, () => ShowBank(BankType.Cash));
        // The popup itself sells most items. The others have an origin that determines the texts.
        if (Origins.Of(item) is not { Shortage: not ScreenType.Default } origin)
            return new(ScreenType.Default, NotEnough, item.item?.category == ItemData.Category.RecycleMaterials ? BuyRecycleTip : BuyTip, Source: null);

        var (header, tip) = origin.Shortage switch
        {
            ScreenType.NotEnoughStars => (NotEnoughStars, GotoOrderboard),
            ScreenType.NotEnoughRuby => (NotEnoughRuby, GetRuby),
            ScreenType.NotEnoughCompasses =>
                (NotEnoughCompasses, item.itemId == ArchitectureBureauData.Instance.silverCompass.itemId ? GetSilverCompass : GetGoldCompass),
            // Each currency of an event shop has texts of its own.
            _ => (item.specialItem!.notEnoghResourcesHeader, item.specialItem!.notEnoughResourcesDesc),
        };
        return new(origin.Shortage, header, tip, origin.IsOpen ? () => origin.Show(item, needTap: true) : null);

        Task ShowBank(BankType bank) => ScreenController.Screen<BankScreen>().Show(new BankScreen.Data(bank, data.location));
    }
}
