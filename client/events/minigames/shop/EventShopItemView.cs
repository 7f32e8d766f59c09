using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Trade;

namespace Corvane.Gui.Events;

/// <summary>An offer on a shelf of an event's shop, with its price or the reason why it can't be bought.</summary>
public sealed class EventShopItemView : UIComponent, IDataView<EventShopItemView.Data>
{
    public const float Width = 282, Height = 376;

    /// <summary>The distance from the top of the view to the shelf on which the item stands, in UI units.</summary>
    const float Floor = 270;

    static readonly Lkey AllBoughtText = new("Digger.EventShop.Bought", "Sold out"), PlayerHasItemText = new("Digger.EventShop.Exists", "You own it");

    readonly ThingView _itemView = new(206);
    readonly Label _limitCounter = Lettering.Plain("", 28);
    readonly Pill _limit;
    readonly CostList _costView;
    readonly Label _inactiveDesc = Lettering.Plain("", 30, Tone.Off.Ink).Centred();
    readonly UIComponent _inactiveState, _padlock = Icons.Image("lock", 96);
    readonly NestedLock _buying = new();
    Data? _data;

    public EventShopItemView()
    {
        BuyButton = new(Tone.Leaf) { IgnoresDoubleClicks = true, Clicked = () => OnBuyButtonClick().Forget() };
        _costView = new(BuyButton, 60);
        _limit = new(44, _limitCounter) { Color = Palette.Butter };
        _inactiveState = new ShapeImage { Shape = new BlockShape(Tone.Off, 24, 7), TakesPointers = false };
        _inactiveDesc.Rect.Anchor = Anchor.Fill;
        _inactiveDesc.Rect.Margins = new(14, 4, 14, 10);
        _inactiveState.Add(_inactiveDesc);
        Rect.Size = new(Width, Height);
        With = [new TouchArea(), new Button { Clicked = Explain }];
        this.Add(
            _itemView.Around(Width / 2, Floor - 92), _padlock.Around(Width / 2, Floor - 70), _limit.Around(Width / 2 + 92, Floor - 186),
            BuyButton.Around(Width / 2, Floor + 62, 224, 78), _inactiveState.Around(Width / 2, Floor + 62, 224, 74));
    }

    public BlockButton BuyButton { get; }

    /// <summary>The index of the offer, or -1 before <see cref="SetData"/>.</summary>
    public int ItemIndex => _data?.Index ?? -1;

    public bool CanBuy => _data is { InStockAmount: > 0, Requirement: null, PlayerHasSkin: false };

    public void SetData(Data data)
    {
        _data = data;
        bool canBuy = CanBuy;
        _itemView.SetData(data.Item);
        _itemView.IsGrey = !canBuy;
        _limit.Object.Active = BuyButton.Object.Active = canBuy;
        _inactiveState.Object.Active = !canBuy;
        _padlock.Object.Active = data.Requirement != null;
        _limitCounter.Localized(GlobalKeys.XValue[data.InStockAmount]);
        _costView.SetData(data.Cost);
        _inactiveDesc.Localized(data switch
        {
            { Requirement: { type: Requirement.Type.Level, value: var level } } => GlobalKeys.LevelNumber[level],
            { Requirement: { } missing } => missing.ToLStringShort(),
            { PlayerHasSkin: true, InStockAmount: > 0 } => PlayerHasItemText,
            _ => AllBoughtText,
        });
    }

    /// <summary>Explains the item, or the requirement that the player doesn't meet.</summary>
    public void Explain()
    {
        if (_data?.Requirement is { } missing)
            ScreenController.Screen<PopulationLimitScreen>().Show((missing, PopulationLimitScreen.Character.Vova)).Forget();
        else if (_data != null)
            Object.GetAbove<EventShopRenderer>()?.Tooltip.Show(_itemView.Rect, _data.Item);
    }

    async Task OnBuyButtonClick()
    {
        if (!CanBuy || _buying.Locked || _data is not { } data)
            return;
        using var busy = _buying.Lock();
        var request = new Promotions.EventShopBuyItem { itemIndex = data.Index, data = data.behavior.EventData };
        if (await data.behavior.Send(request, data.Cost, LocationType.GoldDiggerMiniGame) is not { } response)
            return;
        if (await ShowRewards(data, [.. response.rewards ?? []]))
            data.onBuyItemCallback(data.Index);
    }

    /// <summary>Shows the items that the player has bought.</summary>
    /// <returns>False if the shop was closed, because the purchase was a new decoration that is shown in the town.</returns>
    static async Task<bool> ShowRewards(Data data, ItemStack[] rewards)
    {
        if (data.Item.stackType != StackType.DropTable)
            await data.behavior.ShowPurchasedItems(rewards).WaitForClose();
        else if (data.Item.dropTable is SurpriseDecorChest chest)
            return !await GameSceneBureau.OpenSurpriseDecorChest(chest, rewards);
        else
            await ScreenController.Screen<ChestScreen>().Show(new ChestScreen.Data(data.Item.dropTable, rewards)).WaitForClose();
        return true;
    }

    /// <param name="itemInfo">The offer, and how often the player has bought it.</param>
    /// <param name="behavior">The event to which the shop belongs.</param>
    /// <param name="onBuyItemCallback">Called after a purchase with the index of the offer.</param>
    public sealed record Data(EventShopItemData itemInfo, IEventWithShopBehavior behavior, Action<int> onBuyItemCallback)
    {
        public int Index => itemInfo.index;
        public ItemStack Item => itemInfo.item.item;
        public ItemStack[] Cost => itemInfo.cost;
        public int InStockAmount => Math.Max(0, itemInfo.item.buyLimit - itemInfo.boughtAmount);

        /// <summary>Whether the offer is a skin that the player already has, in the town or in the inventory.</summary>
        public bool PlayerHasSkin { get; } = itemInfo.item.item is { stackType: StackType.CitySlotSkin } skin
            && (Inventory.InstanceReadonly.Count(skin) > 0 || PlayerCity.InstanceReadonly.HasSkin(skin.citySlotSkin));

        /// <summary>The first unmet requirement for placing the item on the farm. Null if there is none.</summary>
        public Requirement? Requirement { get; } = itemInfo.item.item is { stackType: StackType.FarmDecor } decor ? decor.decorData.GetRequirement(-1) : null;

        /// <summary>Whether the player can't buy any more of the item.</summary>
        public bool IsSoldOut => PlayerHasSkin || InStockAmount == 0;
    }
}
