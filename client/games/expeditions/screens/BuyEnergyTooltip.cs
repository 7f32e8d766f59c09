using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Opens at the energy counter and sells as much energy as is missing, or a larger pack. If available, a rewarded video replaces the pack.</summary>
public sealed class BuyEnergyTooltip : TooltipBase
{
    static readonly Lkey restoreAmount = "+1 in", maximumLabel = "Full";

    readonly Panel _timer;
    readonly TimeLabel _time = new("", Palette.Mocha, 30);
    readonly Label _full = Lettering.Plain("", 30, Palette.Mocha).Localized(maximumLabel);
    readonly Offer _dynamic = new(Tone.Plum, "cash"), _video = new(Tone.Leaf, "video"), _default = new(Tone.Plum, "cash");
    readonly NestedLock _buying = new();

    /// <summary>The expedition that the energy is for, or null if none was running when the tooltip opened. Purchases fail when its event is over.</summary>
    ActiveExpedition? _journey;

    public BuyEnergyTooltip() : this(new() { With = [new Column { Gap = 14, Align = new(.5f), FitsWidth = true, FitsHeight = true }] })
    {
    }

    BuyEnergyTooltip(Panel content) : base(content)
    {
        (position, offset) = (TooltipPosition.Bottom, new(0, -40));
        // The tooltip also opens when the energy runs out, while the player may still be clicking obstacles. These clicks must not buy anything.
        clickDelay.ExtendsWithClicks = true;
        _timer = new() { With = [new Row { Gap = 8, Align = new(.5f) }], Children = [Lettering.Plain("", 30, Palette.Mocha).Localized(restoreAmount), _time] };
        _dynamic.Button.Clicked = () => BuyEnergyOffer(useDynamic: true).Forget();
        _default.Button.Clicked = () => BuyEnergyOffer(useDynamic: false).Forget();
        _video.Button.Clicked = () => WatchVideo().Forget();
        _video.Button.Localized(GlobalKeys.Watch);
        foreach (var part in (UIComponent[])[_timer, _full, _dynamic, _video, _default])
            content.Object.AddChild(part);
    }

    /// <summary>The button that buys enough energy to reach the limit.</summary>
    public BlockButton DynamicOfferButton => _dynamic.Button;

    /// <summary>The button that plays a rewarded video.</summary>
    public BlockButton AdvButton => _video.Button;

    /// <summary>The button that buys the larger pack of energy.</summary>
    public BlockButton DefaultOfferButton => _default.Button;

    static ExpeditionEnergyData EnergyData => GlobalConfigs.Instance.expeditionEnergyData;

    static CurrencyAmount EnergyCount => Inventory.InstanceReadonly.currency[CurrencyType.ExpeditionEnergy];

    public void Show(UIRect counter)
    {
        _journey = ExpeditionSystem.Here;
        UpdateView();
        Show(counter, null);
    }

    public void UpdateView()
    {
        // Energy that is still flying to the counter isn't counted yet.
        bool isFull = EnergyCount.IsFilled && EnergyCount.Count + FakeInventory.GetCurrencyAdjustment(CurrencyType.ExpeditionEnergy) >= EnergyCount.GetLimit();
        (_timer.Object.Active, _full.Object.Active) = (!isFull, isFull);
        if (!isFull)
            _time.Localized(new LTimeLeft(EnergyCount.IsFilled ? Timestamp.Now : EnergyCount.Updated + EnergyCount.GetAccumulationDuration()));
        _dynamic.Show(EnergyData.GetDynamicOfferData(EnergyCount.Count));
        _default.Show(EnergyData.GetDefaultOfferData());
        bool hasVideo = EnergyData.advertisementData.CanShow();
        (_video.Object.Active, _default.Object.Active) = (hasVideo, !hasVideo);
        if (hasVideo)
            _video.Energy = EnergyData.advertisementData!.GetRewardData()!.Rewards.First().amount;
    }

    async Task WatchVideo()
    {
        if (_buying.Locked || EnergyData.advertisementData is not { } data || !data.CanShow())
            return;
        using var busy = _buying.Lock();
        var rewardData = new ExpeditionAdvertisementProgress.RewardData { expedition = _journey?.Data.itemId ?? ItemId.None, fromTooltip = true };
        if (await IronSourceHandler.Instance.Watch(data, new(rewardData)) is not { } rewards)
            return;
        await ScreenController.Screen<SuccessBuyScreen>().Show<SuccessBuyScreen, IEnumerable<ItemStack>>(rewards).WaitForClose();
        if (!IsDestroyed)
            UpdateView();
    }

    Task BuyEnergyOffer(bool useDynamic) => _buying.PayOnce(async () =>
    {
        var (energy, cash) = useDynamic ? EnergyData.GetDynamicOfferData(EnergyCount.Count) : EnergyData.GetDefaultOfferData();
        var request = new Inventory.BuyExpeditionEnergy { useDynamic = useDynamic, energyBuyCount = useDynamic ? energy : 0, expedition = _journey?.Data };
        ItemStack[] price = [ItemStack.Cash(cash)];
        var response = await (_journey?.Event?.Send(request, price, LocationType.Expedition)
            ?? UserGlobal.SendRequestIfEnough(price, request, LocationType.Expedition));
        if (response == null || IsDestroyed)
            return false;
        UpdateView();
        DropSystem.Drop(response.rewards ?? [], App.Window.Size / 2, Object.GetAbove<UIScreen>()!);
        return true;
    });

    /// <summary>One offer: an amount of energy, and the button to get it.</summary>
    sealed class Offer : UIComponent
    {
        readonly Amount _energy = new("expeditionEnergy", "", 36);

        public Offer(Tone tone, string icon)
        {
            Button = new(tone, radius: 22) { Icon = icon, FontSize = 34, Rect = { Size = new(180, 76) } };
            With = [new Row { Gap = 22, Align = new(.5f) }];
            Children = [_energy, Button];
        }

        public BlockButton Button { get; }

        public int Energy { set => _energy.Text = $"+{value}"; }

        public void Show((int Energy, int Cash) offer) => (Energy, Button.Price) = (offer.Energy, $"{offer.Cash}");
    }
}
