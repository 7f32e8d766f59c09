/*
 * Turns the state of one place at the pier into a sign with at most one button, some information
 * and an action for a click on the plane. ShowPlace stores the place, chooses a case and hands it
 * to Show, which alone decides what is visible and sets both public properties. Clicks read the
 * stored place or the shared hydroplane data at that moment, not what was captured when the sign
 * was drawn. Buying and speeding up run through the screen's PayOnce, while unloading checks the
 * screen's lock itself.
 */
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>The sign below a place on the pier's screen. There the player buys a plane, ends its flight and unloads it.</summary>
[LocalizationPrefix("UI.HydroplanePierView")]
sealed class PlaneSign : UIComponent
{
    const float Gap = 14;

    static readonly Lkey ReadyToFly = "Ready to fly";
    static readonly Lkey ChooseIsland = "Choose an island";
    static readonly Lkey Unload = "Unload";

    readonly HydroplanScreen _screen;
    /// <summary>
    /// Its centre is the point on the screen that the payment animation gets, and its rectangle is
    /// passed on when a ready plane is tapped.
    /// </summary>
    readonly UIComponent _planePicture;
    readonly Row _info = new() { Gap = Gap, Align = new(.5f) };
    readonly Bar _speedupTimer = new(Tone.Sky);
    readonly BlockButton _buyButton = new BlockButton(Tone.Leaf) { FontSize = 34 }.Localized(GlobalKeys.Buy);
    readonly BlockButton _speedupButton = new(Tone.Plum, radius: 20) { Glyph = "speedUp", FontSize = 30 };
    readonly BlockButton _getAwardButton = new BlockButton(Tone.Leaf, radius: 20) { FontSize = 30 }.Localized(Unload);

    HydroplanePierView.Data _place;

    public PlaneSign(HydroplanScreen screen, UIComponent planePicture)
    {
        _screen = screen;
        _planePicture = planePicture;
        _buyButton.Clicked = () => screen.PayOnce(OnBuyPlane).Forget();
        _speedupButton.Clicked = () => screen.PayOnce(OnSpeedUp).Forget();
        _getAwardButton.Clicked = GetAward;
        Rect.MinWidth = 340;
        With =
        [
            new Row { Gap = Gap, Align = new(.5f), Padding = new(22, 0, 22, 8), FitsWidth = true },
            new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }
        ];
        Children = [_info, _speedupTimer.Sized(160, 42), _buyButton.Sized(310, 80), _speedupButton.Sized(160, 72), _getAwardButton.Sized(204, 72)];
    }

    /// <summary>The visible button, or null if the sign has none.</summary>
    public BlockButton? ActionButton { get; private set; }

    /// <summary>What a click on the plane above the sign does, or null if it does nothing.</summary>
    public Action? PlaneClicked { get; private set; }

    static Hydroplanes Module => Hydroplanes.InstanceReadonly;

    /// <summary>
    /// The order of the cases matters: a plane counts as ready only because the flying and landed
    /// cases were ruled out before. A place that is neither for sale nor has a plane gets no button
    /// and no information, which hides the sign.
    /// </summary>
    public void ShowPlace(HydroplanePierView.Data place)
    {
        _place = place;
        if (place.planeState == HydroplanePierView.PlaneState.Sale)
            ShowSale();
        else if (place.plane is { IsFlying: true } flying)
            ShowFlight(flying);
        else if (place.plane is { IsFinishFly: true } landed)
            Show(_getAwardButton, GetAward, [.. CreateCargo(landed)]);
        else if (place.plane != null)
            Show(button: null, TapReadyPlane, Badge.Check(24), Lettering.Plain("", 32).Localized(ReadyToFly));
        else
            Show(button: null, planeClicked: null);
    }

    void ShowSale()
    {
        // A place for sale must have a cost; null would throw here. The button is filled even if a
        // requirement then keeps it hidden.
        _buyButton.ShowCost(_place.cost!.Value.cost);
        // Only the first missing requirement fits on the sign. A tap on the plane passes all of
        // them to the explaining screen.
        if (Module.GetNextPlaneRequirement()?.First() is { } missing)
            Show(button: null, TapLockedPlane, Icons.Inline("lock", 76), CreateRequirement(missing));
        else
            Show(_buyButton, TapLockedPlane);
    }

    static UIComponent CreateRequirement(Requirement missing) => missing.type == Requirement.Type.Level
        ? Lettering.Plain("", 32, Palette.Mocha).Localized(GlobalKeys.LevelNumber[missing.value])
        : new Amount("population", $"{missing.value:N0}", 36, Palette.Mocha);

    /// <summary>
    /// Progress, countdown and price are computed once per call, so they only advance when
    /// ShowPlace is called again.
    /// </summary>
    void ShowFlight(Hydroplanes.Plane plane)
    {
        Show(_speedupButton, planeClicked: null);
        _speedupTimer.Value = plane.FlightProgress;
        _speedupTimer.Text = plane.finishTime.TimeLeft.GetFormatter().Countdown;
        _speedupButton.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(plane.finishTime, SpeedupType.Hydroplane));
    }

    /// <summary>Creates the name of the plane's island, or icons of the remaining items if the player has already opened the chest with the cargo.</summary>
    IEnumerable<UIComponent> CreateCargo(Hydroplanes.Plane plane)
    {
        // Once the chest has been opened, award must not be null. Slots already taken are skipped:
        // with three slots and one done, two icons remain.
        if (!ChestScreenHydro.IsNewAward(_place.planeId))
            return plane.award!.Where(slot => !slot.done).Select(slot => Icons.Inline(slot.award.GetIcon(), 68));
        return [Lettering.Plain("", 28).Localized(plane.island!.caption).Centred(smallest: 22).Sized(146, 84)];
    }

    /// <summary>Shows some information and a button, or hides the sign if there is neither.</summary>
    void Show(BlockButton? button, Action? planeClicked, params UIComponent[] info)
    {
        // Handles all three buttons on each call, so nothing from the previous state stays
        // visible. Null matches none of them and hides them all, together with the timer.
        ActionButton = button;
        PlaneClicked = planeClicked;
        foreach (var other in (BlockButton[])[_buyButton, _speedupButton, _getAwardButton])
            other.Object.Active = other == button;
        _speedupTimer.Object.Active = button == _speedupButton;
        _info.Refill(info);
        _info.Object.Active = info.Length > 0;
        Object.Active = button != null || info.Length > 0;
    }

    async Task<bool> OnBuyPlane()
    {
        // Asks for the current cost instead of using the one in the stored place, and uses the
        // same value for the request and the animation.
        var cost = Module.GetNextPlaneCost().cost;
        bool isPaid = await UserGlobal.SendRequestIfEnough(
            cost, new Hydroplanes.BuyNextPlaneRequest(), LocationType.Hydroplane,
            onRequestReady: () => DropSystem.FlyPayment(cost, _planePicture.Rect.ScreenAt(.5f, .5f), _screen));
        if (isPaid)
            SoundConfig.C.hydroplaneBuyPlaneEvent.PlayOnceInUI();
        return isPaid;
    }

    async Task<bool> OnSpeedUp()
    {
        // The flight may have ended since the sign was last updated. Returning false then reports
        // that nothing was paid.
        if (_place.plane is not { IsFlying: true } plane)
            return false;
        // Computed again at the click, because the price depends on the finish time and the button
        // may still show an earlier amount.
        int cash = SharedUtils.GetSpeedupCashCost(plane.finishTime, SpeedupType.Hydroplane);
        return await UserGlobal.SendRequestIfEnough(
            cash, new Hydroplanes.SpeedupPlaneRequest { planeId = _place.planeId, cash = cash }, LocationType.Hydroplane,
            plane.finishTime, speedupType: SpeedupType.Hydroplane);
    }

    void TapReadyPlane() => _screen.OnPlaneTap(_planePicture.Rect, ChooseIsland, tipDuration: 5.2f);

    void GetAward()
    {
        // Unloading costs nothing and so doesn't use PayOnce, but it must not start while the
        // screen is locked.
        if (!_screen.Locked)
            ChestScreenHydro.Unload(_place.planeId).Forget();
    }

    /// <summary>Explains how to get what the player lacks for buying the next plane. Does nothing if the plane is available.</summary>
    void TapLockedPlane()
    {
        if (Module.GetNextPlaneRequirement() is { } missing && PopulationLimitScreen.CanShow(missing))
            ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
    }
}
