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

    /// <summary>The time until the player gets the next energy. At the limit, <see cref="_fullLabel"/> replaces it.</summary>
    readonly Row _timer = new() { Gap = 8, Align = new(.5f) };

    readonly TimeLabel _timeLeft = new("", Palette.Mocha, 30);
    readonly Label _fullLabel = Lettering.Plain("", 30, Palette.Mocha).Localized(maximumLabel);

    /// <summary>Locked while the player buys energy or watches a video. The buttons of all offers are then ignored.</summary>
    readonly NestedLock _buying = new();

    /// <summary>The offers: enough energy to reach the limit, a fixed amount, and a video. If a video is available, it replaces the fixed amount.</summary>
    readonly AmountOffer _dynamicOffer = new("expeditionEnergy", Tone.Plum, "cash"),
        _defaultOffer = new("expeditionEnergy", Tone.Plum, "cash"),
        _videoOffer = new("expeditionEnergy", Tone.Leaf, "video");

    /// <summary>The expedition that the energy is for, or null if none was running when the tooltip opened. Purchases fail when its event is over.</summary>
    ActiveExpedition? _expedition;

    public BuyEnergyTooltip()
    {
        position = TooltipPosition.Bottom;
        offset = new(0, -40);
        // The tooltip also opens when the energy runs out, while the player may still be clicking obstacles. These clicks must not buy anything.
        clickDelay.ExtendsWithClicks = true;
        _timer.Add(Lettering.Plain("", 30, Palette.Mocha).Localized(restoreAmount), _timeLeft);
        DynamicOfferButton.Clicked = () => BuyDynamicOffer().Forget();
        DefaultOfferButton.Clicked = () => BuyDefaultOffer().Forget();
        AdvButton.Localized(GlobalKeys.Watch).Clicked = () => WatchVideo().Forget();
        var content = new Column { Gap = 14, Align = new(.5f), FitsWidth = true, FitsHeight = true };
        content.Add(_timer, _fullLabel, _dynamicOffer, _videoOffer, _defaultOffer);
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

    /// <summary>Updates the time and the offers. Called by the energy counter when the inventory changes.</summary>
    public void UpdateView()
    {
        ShowTimer();
        _dynamicOffer.Show(EnergyData.GetDynamicOfferData(EnergyCount.Count));
        _defaultOffer.Show(EnergyData.GetDefaultOfferData());
        var reward = AvailableVideo?.GetRewardData();
        _videoOffer.Object.Active = reward != null;
        _defaultOffer.Object.Active = reward == null;
        if (reward != null)
            _videoOffer.Count = reward.Rewards.First().amount;
    }

    void ShowTimer()
    {
        // New energy first flies to the counter. Until it arrives, the timer stays visible, although no time is left.
        int arrived = EnergyCount.Count + FakeInventory.GetCurrencyAdjustment(CurrencyType.ExpeditionEnergy);
        bool isFull = EnergyCount.IsFilled && arrived >= EnergyCount.GetLimit();
        _timer.Object.Active = !isFull;
        _fullLabel.Object.Active = isFull;
        var next = EnergyCount.IsFilled ? Timestamp.Now : EnergyCount.Updated + EnergyCount.GetAccumulationDuration();
        _timeLeft.Localized(new LTimeLeft(next));
    }

    async Task BuyDynamicOffer()
    {
        var (energy, cash) = EnergyData.GetDynamicOfferData(EnergyCount.Count);
        await BuyEnergyOffer(new() { useDynamic = true, energyBuyCount = energy }, cash);
    }

    Task BuyDefaultOffer() => BuyEnergyOffer(new() { useDynamic = false }, EnergyData.GetDefaultOfferData().cash);

    Task BuyEnergyOffer(Inventory.BuyExpeditionEnergy request, int cash) => _buying.PayOnce(async () =>
    {
        request.expedition = _expedition?.Data;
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
}
