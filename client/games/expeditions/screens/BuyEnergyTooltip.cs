using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Opens at the energy counter of an expedition, and offers energy for diamonds or for a rewarded video.</summary>
public sealed class BuyEnergyTooltip : TooltipBase
{
    static readonly Lkey restoreAmount = "+1 in", maximumLabel = "Full";

    /// <summary>The time until the player gets the next energy. If the player has enough, <see cref="_full"/> replaces it.</summary>
    readonly Row _timer = new() { Gap = 8, Align = new(.5f) };

    readonly TimeLabel _time = new("", Palette.Mocha, 30);
    readonly Label _full = Lettering.Plain("", 30, Palette.Mocha).Localized(maximumLabel);
    readonly NestedLock _buying = new();

    /// <summary>The offers: enough energy to reach the limit, a fixed amount, and a video. If a video is available, it replaces the fixed amount.</summary>
    readonly Offer _dynamicOffer = new(Tone.Plum, "cash"), _defaultOffer = new(Tone.Plum, "cash"), _videoOffer = new(Tone.Leaf, "video");

    /// <summary>The expedition that the energy is for, or null if none was running when the tooltip opened. Purchases fail when its event is over.</summary>
    ActiveExpedition? _expedition;

    public BuyEnergyTooltip()
    {
        position = TooltipPosition.Bottom;
        offset = new(0, -40);
        // The tooltip also opens when the energy runs out, while the player may still be clicking obstacles. These clicks must not buy anything.
        clickDelay.ExtendsWithClicks = true;
        _timer.Add(Lettering.Plain("", 30, Palette.Mocha).Localized(restoreAmount), _time);
        DynamicOfferButton.Clicked = () => BuyEnergyOffer(useDynamic: true).Forget();
        DefaultOfferButton.Clicked = () => BuyEnergyOffer(useDynamic: false).Forget();
        AdvButton.Localized(GlobalKeys.Watch).Clicked = () => WatchVideo().Forget();
        var content = new Column { Gap = 14, Align = new(.5f), FitsWidth = true, FitsHeight = true };
        content.Add(_timer, _full, _dynamicOffer, _videoOffer, _defaultOffer);
        Bubble.Add(content);
    }

    public BlockButton DynamicOfferButton => _dynamicOffer.Button;
    public BlockButton DefaultOfferButton => _defaultOffer.Button;
    public BlockButton AdvButton => _videoOffer.Button;

    static ExpeditionEnergyData EnergyData => GlobalConfigs.Instance.expeditionEnergyData;
    static CurrencyAmount EnergyCount => Inventory.InstanceReadonly.currency[CurrencyType.ExpeditionEnergy];
    static AdvertisementData? AvailableVideo => EnergyData.advertisementData is { } video && video.CanShow() ? video : null;

    public void Show(UIRect counter)
    {
        _expedition = ExpeditionSystem.Here;
        UpdateView();
        Show(counter, null);
    }

    /// <summary>Called by the energy counter whenever the player's energy changes.</summary>
    public void UpdateView()
    {
        ShowTimer();
        _dynamicOffer.Show(EnergyData.GetDynamicOfferData(EnergyCount.Count));
        _defaultOffer.Show(EnergyData.GetDefaultOfferData());
        var reward = AvailableVideo?.GetRewardData();
        _videoOffer.Object.Active = reward != null;
        _defaultOffer.Object.Active = reward == null;
        if (reward != null)
            _videoOffer.Energy = reward.Rewards.First().amount;
    }

    void ShowTimer()
    {
        // New energy first flies to the counter. Until it arrives, the timer stays visible, although no time is left.
        int arrived = EnergyCount.Count + FakeInventory.GetCurrencyAdjustment(CurrencyType.ExpeditionEnergy);
        bool isFull = EnergyCount.IsFilled && arrived >= EnergyCount.GetLimit();
        _timer.Object.Active = !isFull;
        _full.Object.Active = isFull;
        _time.Localized(new LTimeLeft(EnergyCount.IsFilled ? Timestamp.Now : EnergyCount.Updated + EnergyCount.GetAccumulationDuration()));
    }

    Task BuyEnergyOffer(bool useDynamic) => _buying.PayOnce(async () =>
    {
        var (energy, cash) = useDynamic ? EnergyData.GetDynamicOfferData(EnergyCount.Count) : EnergyData.GetDefaultOfferData();
        var request = new Inventory.BuyExpeditionEnergy { useDynamic = useDynamic, energyBuyCount = useDynamic ? energy : 0, expedition = _expedition?.Data };
        ItemStack[] price = [ItemStack.Cash(cash)];
        // An event refuses the request after its end.
        var response = _expedition?.Event is { } promo
            ? await promo.Send(request, price, LocationType.Expedition)
            : await UserGlobal.SendRequestIfEnough(price, request, LocationType.Expedition);
        if (response == null || IsDestroyed)
            return false;
        UpdateView();
        DropSystem.Drop(response.rewards ?? [], App.Window.Size / 2, Object.GetAbove<UIScreen>()!);
        return true;
    });

    async Task WatchVideo()
    {
        if (_buying.Locked || AvailableVideo is not { } video)
            return;
        using var busy = _buying.Lock();
        var rewardData = new ExpeditionAdvertisementProgress.RewardData { expedition = _expedition?.Data.itemId ?? ItemId.None, fromTooltip = true };
        var rewards = await IronSourceHandler.Instance.Watch(video, new(rewardData));
        if (rewards == null)
            return;
        await ScreenController.Screen<SuccessBuyScreen>().Show<SuccessBuyScreen, IEnumerable<ItemStack>>(rewards).WaitForClose();
        if (!IsDestroyed)
            UpdateView();
    }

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

        public void Show((int Energy, int Cash) offer)
        {
            Energy = offer.Energy;
            Button.Price = $"{offer.Cash}";
        }
    }
}
