using Corvane.Services;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>The remaining time of a ship's journey, and the buttons that end it.</summary>
sealed class VoyageSign : UIComponent
{
    readonly CargoportScreen _screen;
    readonly CargoportShipView _view;
    readonly Bar _time = new(Tone.Sky);

    public VoyageSign(CargoportScreen screen, CargoportShipView view)
    {
        _screen = screen;
        _view = view;
        SpeedupButton.Clicked = () => screen.PayOnce(Speedup).Forget();
        SpeedupAdsButton.Clicked = () => SpeedupByVideo().Forget();
        With =
        [
            new Row { Gap = 12, Align = new(.5f), Padding = new(16, 0, 16, 8), FitsWidth = true },
            new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }
        ];
        Children = [_time.Sized(150, 42), SpeedupButton.Sized(164, 72), SpeedupAdsButton.Sized(84, 72)];
    }

    public BlockButton SpeedupButton { get; } = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30 };

    public BlockButton SpeedupAdsButton { get; } = new(Tone.Leaf, radius: 20) { Glyph = "play", FontSize = 30 };

    /// <summary>The time at which the ship returns. Only valid during a journey.</summary>
    Timestamp FinishTime => _view.data.ship!.finishTime;

    /// <summary>The price for ending the journey, in diamonds. 0 if a tutorial makes that free.</summary>
    int Cost => SharedUtils.GetSpeedupCashCost(FinishTime);

    /// <summary>Shows the remaining time and the current price. The ship's view calls this every second during a journey.</summary>
    public void Tick()
    {
        var left = FinishTime.TimeLeft;
        _time.Text = left.GetFormatter().Countdown;
        // The duration of a journey is random, and the profile doesn't contain it. So the bar assumes the longest one, and may begin partly full.
        var longest = CargoportConfig.Instance.GetRoundTime(Inventory.InstanceReadonly.level).maxTime;
        _time.Value = 1 - left.value / (float)longest.value;
        int cost = Cost;
        SpeedupButton.ShowSpeedupCost(cost);
        SpeedupAdsButton.Object.Active = cost > 0 && _screen.IsSpeedupAdsAvailable;
    }

    /// <summary>Ends the journey for diamonds. Returns false if the player doesn't pay, or if the ship has already returned.</summary>
    async Task<bool> Speedup()
    {
        if (!_view.HasJourney)
            return false;
        int cash = Cost;
        bool isPaid = await UserGlobal.SendRequestIfEnough(
            cash, new Cargoport.SpeedupShipRequest { shipId = _view.data.shipId, cash = cash }, LocationType.Cargo, FinishTime);
        if (isPaid)
            SoundConfig.C.cargoportFinishRecipeEvent.PlayOnceInUI();
        return isPaid;
    }

    /// <summary>Shows a video. If the player watches it to the end, its reward ends the journey.</summary>
    async Task SpeedupByVideo()
    {
        if (_screen.Locked || !_view.HasJourney || Cost == 0)
            return;
        using var busy = _screen.Lock();
        var reward = await IronSourceHandler.Instance.Watch(CargoportConfig.Instance.speedupAdvertisementData, new(_view.data.shipId));
        if (reward != null)
            SoundConfig.C.cargoportFinishRecipeEvent.PlayOnceInUI();
    }
}
