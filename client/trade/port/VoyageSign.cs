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
        SpeedupButton.Clicked = () => Speedup().Forget();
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

    /// <summary>The time at which the ship returns. Only valid while it is at sea.</summary>
    Timestamp FinishTime => _view.data.ship!.finishTime;

    int Cost => SharedUtils.GetSpeedupCashCost(FinishTime);

    /// <summary>Updates the time and the price. Must be called every second while the ship is at sea.</summary>
    public void Tick()
    {
        var left = FinishTime.TimeLeft;
        _time.Text = left.GetFormatter().Countdown;
        _time.Value = 1 - left.value / (float)CargoportConfig.Instance.GetRoundTime(Inventory.InstanceReadonly.level).maxTime.value;
        int cost = Cost;
        SpeedupButton.ShowSpeedupCost(cost);
        SpeedupAdsButton.Object.Active = cost > 0 && _screen.IsSpeedupAdsAvailable;
    }

    /// <summary>Lets the player pay diamonds to end the journey. A double click pays only once, and doesn't hit the crates that replace the button.</summary>
    Task Speedup() => _screen.PayOnce(async () =>
    {
        if (!_view.HasJourney)
            return false;
        int cash = Cost;
        if (!await UserGlobal.SendRequestIfEnough(
            cash, new Cargoport.SpeedupShipRequest { shipId = _view.data.shipId, cash = cash }, LocationType.Cargo, FinishTime))
            return false;
        SoundConfig.C.cargoportFinishRecipeEvent.PlayOnceInUI();
        return true;
    });

    async Task SpeedupByVideo()
    {
        if (_screen.Locked || !_view.HasJourney || Cost == 0)
            return;
        using var busy = _screen.Lock();
        if (await IronSourceHandler.Instance.Watch(CargoportConfig.Instance.speedupAdvertisementData, new(_view.data.shipId)) != null)
            SoundConfig.C.cargoportFinishRecipeEvent.PlayOnceInUI();
    }
}
