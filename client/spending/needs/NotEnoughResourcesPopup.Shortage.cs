using Corvane.Spending;

namespace Corvane.Gui.Spending;

// Chooses what the popup says about the missing items, and where it can take the player.
public sealed partial class NotEnoughResourcesPopup
{
    // The headers.
    static readonly Lkey NotEnough = "Almost there!";
    static readonly Lkey NotEnoughCash = "Not enough diamonds";
    static readonly Lkey NotEnoughMoney = "Not enough coins";
    static readonly Lkey NotEnoughStars = "Not enough lamp oil";
    static readonly Lkey NotEnoughRuby = "Not enough rubies";
    static readonly Lkey NotEnoughCompasses = "Not enough compasses";
    static readonly Lkey NotEnoughGoldenFeed = "Not enough golden feed";

    // The sentences below the header. They tell where the items come from.
    static readonly Lkey BuyTip = "Something is still missing. Find it yourself, or buy it with diamonds.";
    static readonly Lkey BuyCashTip = "Every new level brings some.";
    static readonly Lkey BuyMoneyTip = "Deliver a few orders: each one brings coins.";
    static readonly Lkey BuyRecycleTip = "The sorting yard makes them from old things. You can also buy them with diamonds.";
    static readonly Lkey GotoOrderboard = "Every order that you deliver brings some.";
    static readonly Lkey GetRuby = "Rubies turn up in the sorting yard.";
    static readonly Lkey GetSilverCompass = "Complete all bureau orders in time: William's chest holds compasses.";
    static readonly Lkey GetGoldCompass = "One lies in William's chest. The rarest decorations, found twice, bring more.";
    public static readonly Lkey GetGoldenFeed = "Golden feed comes as a reward now and then.";

    /// <summary>The kinds of missing items. The texts and buttons of the popup depend on them.</summary>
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

    /// <summary>What the popup shows for a kind of missing items.</summary>
    /// <param name="Type">The kind of items. Only those of the default kind can be bought here.</param>
    /// <param name="Source">Takes the player to the source of the items. Null if there is none to show.</param>
    readonly record struct Shortage(ScreenType Type, LString Header, LString Tip, Func<Task>? Source = null, bool IsBank = false);

    /// <summary>Determines the texts and the source by the first item that the player needs. The others usually come from the same source.</summary>
    static Shortage Classify(Data data)
    {
        var first = data.FirstStack;
        Func<Task> ShowBank(BankType bank) => () => ScreenController.Screen<BankScreen>().Show(new BankScreen.Data(bank, data.location));
        if (data.IsOnce(StackType.Currency) && first.IsCurrency(CurrencyType.Money))
            return new(ScreenType.NotEnoughMoney, NotEnoughMoney, BuyMoneyTip, ShowBank(BankType.Money), IsBank: true);
        if (data.IsOnce(StackType.Currency) && first.IsCurrency(CurrencyType.Cash))
            return new(ScreenType.NotEnoughCash, NotEnoughCash, BuyCashTip, ShowBank(BankType.Cash), IsBank: true);
        if (first.specialItem is { } feed && feed.Equals(GlobalConfigs.Instance.items.goldenFeed))
            return new(ScreenType.NotEnoughGoldenFeed, NotEnoughGoldenFeed, GetGoldenFeed, ShowBank(BankType.Cash), IsBank: true);
        if (Origins.Of(first) is not { Shortage: not ScreenType.Default } origin)
            return new(ScreenType.Default, NotEnough, first.item?.category == ItemData.Category.RecycleMaterials ? BuyRecycleTip : BuyTip);
        var (header, tip) = GetTexts(origin.Shortage, first);
        return new(origin.Shortage, header, tip, origin.IsOpen ? () => origin.Show(first, needTap: true) : null);
    }

    static (LString Header, LString Tip) GetTexts(ScreenType type, ItemStack missing) => type switch
    {
        ScreenType.NotEnoughStars => (NotEnoughStars, GotoOrderboard),
        ScreenType.NotEnoughRuby => (NotEnoughRuby, GetRuby),
        ScreenType.NotEnoughCompasses =>
            (NotEnoughCompasses, missing.itemId == ArchitectureBureauData.Instance.silverCompass.itemId ? GetSilverCompass : GetGoldCompass),
        ScreenType.NotEnoughEventShopCurrency when missing.specialItem is { } item => (item.notEnoghResourcesHeader, item.notEnoughResourcesDesc),
        _ => (NotEnough, BuyTip),
    };
}
