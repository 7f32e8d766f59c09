using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Games;

/// <summary>Opens at the energy counter and sells as much energy as is missing, or a larger pack. If available, a rewarded video replaces the pack.</summary>
public sealed class BuyEnergyTooltip : TooltipBase
{
    static readonly Lkey restoreAmount = "+1 in", maximumLabel = "Full";

    /// <summary>The time until the player gets the next energy. If the player has enough, <see cref="_full"/> replaces it.</summary>
    readonly Row _timer = new() { Gap = 8, Align = new(.5f) };

    readonly TimeLabel _time = new("", Palette.Mocha, 30);
    readonly Label _full = Lettering.Plain("", 30, Palette.Mocha).Localized(maximumLabel);

    /// <summary>The offers: as much energy as is missing, a rewarded video, and the larger pack.</summary>
    readonly Offer _refill = new(Tone.Plum, "cash"), _video = new(Tone.Leaf, "video"), _pack = new(Tone.Plum, "cash");

    readonly NestedLock _buying = new();

    /// <summary>The expedition that the energy is for, or null if none was running when the tooltip opened. Purchases fail when its event is over.</summary>
    ActiveExpedition? _journey;

    public BuyEnergyTooltip()
    {
        position = TooltipPosition.Bottom;
        offset = new(0, -40);
        // The tooltip also opens when the energy runs out, while the player may still be clicking obstacles. These clicks must not buy anything.
        clickDelay.ExtendsWithClicks = true;
        _timer.Add(Lettering.Plain("", 30, Palette.Mocha).Localized(restoreAmount), _time);
        _refill.Button.Clicked = () => BuyRefill().Forget();
        _pack.Button.Clicked = () => BuyPack().Forget();
        _video.Button.Clicked = () => WatchVideo().Forget();
        _video.Button.Localized(GlobalKeys.Watch);
        Bubble.Add(new Column { Gap = 14, Align = new(.5f), FitsWidth = true, FitsHeight = true, Children = [_timer, _full, _refill, _video, _pack] });
    }

    /// <summary>The button that buys enough energy to reach the limit.</summary>
    public BlockButton DynamicOfferButton => _refill.Button;

    public BlockButton AdvButton => _video.Button;
    public BlockButton DefaultOfferButton => _pack.Button;

    static ExpeditionEnergyData EnergyData => GlobalConfigs.Instance.expeditionEnergyData;

    static CurrencyAmount EnergyCount => Inventory.InstanceReadonly.currency[CurrencyType.ExpeditionEnergy];

    public void Show(UIRect counter)
    {
        _journey = ExpeditionSystem.Here;
        UpdateView();
        Show(counter, null);
    }

    /// <summary>Called by the energy counter whenever the player's energy changes.</summary>
    public void UpdateView()
    {
        ShowTimer();
        _refill.Show(EnergyData.GetDynamicOfferData(EnergyCount.Count));
        _pack.Show(EnergyData.GetDefaultOfferData());
        var reward = EnergyData.advertisementData is { } video && video.CanShow() ? video.GetRewardData() : null;
        _video.Object.Active = reward != null;
        _pack.Object.Active = reward == null;
        if (reward != null)
            _video.Energy = reward.Rewards.First().amount;
    }

    void ShowTimer()
    {
        // Energy that is still flying to the counter isn't counted yet.
        int visible = EnergyCount.Count + FakeInventory.GetCurrencyAdjustment(CurrencyType.ExpeditionEnergy);
        bool isFull = EnergyCount.IsFilled && visible >= EnergyCount.GetLimit();
        _timer.Object.Active = !isFull;
        _full.Object.Active = isFull;
        // If the last energy is only still flying, no time is left.
        var next = EnergyCount.IsFilled ? Timestamp.Now : EnergyCount.Updated + EnergyCount.GetAccumulationDuration();
        _time.Localized(new LTimeLeft(next));
    }

    async Task WatchVideo()
    {
        if (_buying.Locked || EnergyData.advertisementData is not { } data || !data.CanShow())
            return;
        using var busy = _buying.Lock();
        var rewardData = new ExpeditionAdvertisementProgress.RewardData { expedition = _journey?.Data.itemId ?? ItemId.None, fromTooltip = true };
        var rewards = await IronSourceHandler.Instance.Watch(data, new(rewardData));
        if (rewards == null)
            return;
        await ScreenController.Screen<SuccessBuyScreen>().Show<SuccessBuyScreen, IEnumerable<ItemStack>>(rewards).WaitForClose();
        if (!IsDestroyed)
            UpdateView();
    }

    Task BuyRefill()
    {
        var (energy, cash) = EnergyData.GetDynamicOfferData(EnergyCount.Count);
        return BuyEnergyOffer(new() { useDynamic = true, energyBuyCount = energy }, ItemStack.Cash(cash));
    }

    Task BuyPack() => BuyEnergyOffer(new() { useDynamic = false }, ItemStack.Cash(EnergyData.GetDefaultOfferData().cash));

    Task BuyEnergyOffer(Inventory.BuyExpeditionEnergy request, params ItemStack[] price) => _buying.PayOnce(async () =>
    {
        request.expedition = _journey?.Data;
        // An event refuses the request after its end.
        var response = _journey?.Event is { } promo
            ? await promo.Send(request, price, LocationType.Expedition)
            : await UserGlobal.SendRequestIfEnough(price, request, LocationType.Expedition);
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

        public void Show((int Energy, int Cash) offer)
        {
            Energy = offer.Energy;
            Button.Price = $"{offer.Cash}";
        }
    }
}
