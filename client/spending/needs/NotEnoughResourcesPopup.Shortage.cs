using Corvane.Spending;

namespace Corvane.Gui.Spending;

// Describes what is missing. The texts of the popup and the source to which it leads depend on the kind of items.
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

    /// <summary>The kinds of missing items.</summary>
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

    /// <summary>Determines the kind by the first item that the player needs. The others usually come from the same source.</summary>
    static ScreenType GetScreenType(Data data)
    {
        var first = data.FirstStack;
        // The popup sells coins only together with other items. On their own, they lead to the bank.
        if (data.IsOnce(StackType.Currency) && first.IsCurrency(CurrencyType.Money))
            return ScreenType.NotEnoughMoney;
        if (data.IsOnce(StackType.Currency) && first.IsCurrency(CurrencyType.Cash))
            return ScreenType.NotEnoughCash;
        if (first.specialItem is { } feed && feed.Equals(GlobalConfigs.Instance.items.goldenFeed))
            return ScreenType.NotEnoughGoldenFeed;
        return Origins.Of(first)?.Shortage ?? ScreenType.Default;
    }

    static (LString Header, LString Tip) GetTexts(ScreenType type, ItemStack missing) => type switch
    {
        ScreenType.NotEnoughCash => (NotEnoughCash, BuyCashTip),
        ScreenType.NotEnoughMoney => (NotEnoughMoney, BuyMoneyTip),
        ScreenType.NotEnoughStars => (NotEnoughStars, GotoOrderboard),
        ScreenType.NotEnoughRuby => (NotEnoughRuby, GetRuby),
        ScreenType.NotEnoughCompasses =>
            (NotEnoughCompasses, missing.itemId == ArchitectureBureauData.Instance.silverCompass.itemId ? GetSilverCompass : GetGoldCompass),
        ScreenType.NotEnoughGoldenFeed => (NotEnoughGoldenFeed, GetGoldenFeed),
        ScreenType.NotEnoughEventShopCurrency when missing.specialItem is { } item => (item.notEnoghResourcesHeader, item.notEnoughResourcesDesc),
        _ => (NotEnough, missing.item?.category == ItemData.Category.RecycleMaterials ? BuyRecycleTip : BuyTip),
    };

    /// <summary>Returns a method that takes the player to the source of the items. Null if the popup sells them, or if their source is still locked.</summary>
    static Func<Task>? GetSource(ScreenType type, Data data) => type switch
    {
        ScreenType.Default => null,
        ScreenType.NotEnoughMoney => () => ShowBank(BankType.Money, data.location),
        ScreenType.NotEnoughCash or ScreenType.NotEnoughGoldenFeed => () => ShowBank(BankType.Cash, data.location),
        _ => Origins.Of(data.FirstStack) is { IsOpen: true } origin ? () => origin.Show(data.FirstStack, needTap: true) : null,
    };

    static Task ShowBank(BankType bank, LocationType? location) => ScreenController.Screen<BankScreen>().Show(new BankScreen.Data(bank, location));

    /// <summary>The items that the player needs.</summary>
    /// <param name="withInventory">Whether to subtract what the player already has. If false, the whole amounts are missing.</param>
    /// <param name="location">Where the player is, for analytics.</param>
    /// <param name="timeout">The time from which the player no longer needs the items. <see cref="Timestamp.Null"/> if there is none.</param>
    public sealed class Data(IEnumerable<ItemStack> stacks, bool withInventory, LocationType? location = null, Timestamp timeout = default)
    {
        /// <summary>How long before the timeout the popup closes, so that a purchase doesn't arrive too late.</summary>
        static readonly Duration LastMoment = new(2);

        readonly List<INeedItemResource> _resources = [.. stacks.Where(stack => stack.exists)
            .Select(stack => withInventory ? new NeedItemWithInventoryResource(stack) : new DefaultNeedItemResource(stack))];

        public LocationType? location { get; } = location;
        public Timestamp timeout { get; } = timeout;

        /// <summary>The time at which the popup closes, shortly before the timeout. Null if there is none.</summary>
        public Timestamp? ClosingTime => timeout.IsNull ? null : timeout - LastMoment;

        /// <summary>All items of which the player doesn't have enough yet.</summary>
        public IEnumerable<INeedItemResource> Resources => _resources.Where(resource => resource.Missing > 0);

        /// <summary>The same items as <see cref="Resources"/>, each with the amount that the player lacks.</summary>
        public IEnumerable<ItemStack> MissingStacks => Resources.Select(resource => resource.MissingStack);

        /// <summary>The first item that the player needs, even if it isn't missing.</summary>
        public ItemStack FirstStack => _resources.Count > 0 ? _resources[0].Stack : ItemStack.None;

        /// <summary>Returns whether the player needs only one kind of item, and this item has the given type.</summary>
        public bool IsOnce(StackType type) => _resources.Count == 1 && FirstStack.stackType == type;

        /// <summary>Sets whether all items count as bought, and so aren't missing any more.</summary>
        public void MarkAllBought(bool bought) => _resources.ForEach(resource => resource.Bought = bought);
    }
}
