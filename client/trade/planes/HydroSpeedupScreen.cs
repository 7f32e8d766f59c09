/*
 * Shows a plane's popup in one of two states, chosen by whether the plane is flying: a countdown
 * with a paid speedup, or a button to unload. Setup picks the plane, and a refresh each second
 * repeats the choice, so the popup switches by itself when the flight ends. A paid speedup closes
 * the popup, while unloading closes it and leads on to the chest screen.
 */
using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>The popup of a plane, with its possible cargo. The player can pay diamonds to end the flight, and unload the plane when it has landed.</summary>
public sealed class HydroSpeedupScreen : PopupScreen, IScreenSetup<int>
{
    static readonly Lkey Unload = "Unload";

    readonly HydroplaneItemTooltip _itemTooltip = new();
    readonly IslandCargoList _awardsList;
    readonly Bar _islandTimer = new(Tone.Sky, 48);
    int _index;

    public HydroSpeedupScreen() : base(title: null, 900, 470)
    {
        _awardsList = new(_itemTooltip);
        SpeedUpPlaneButton.Clicked = () => SpeedUp().Forget();
        GetAwardButton.Clicked = GetAward;
        Content.Add(
            _awardsList.Sized(height: 170).In(Anchor.FillTop, new(0, 70, 0, 0)),
            _islandTimer.Sized(330, 48).In(Anchor.BottomLeft, new(64, 0, 0, 66)),
            SpeedUpPlaneButton.Sized(380, 104).In(Anchor.BottomRight, new(0, 0, 54, 36)),
            GetAwardButton.Sized(420, 104).In(Anchor.Bottom, new(0, 0, 0, 36)));
        Children = [_itemTooltip];
        FollowWhileEnabled(() => VornSchedule.EachSecond(Refresh));
    }

    public BlockButton SpeedUpPlaneButton { get; } = new(Tone.Plum, radius: 30) { Glyph = "speedUp", Icon = "cash", FontSize = 42 };

    public BlockButton GetAwardButton { get; } = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 42 }.Localized(Unload);

    /// <summary>The state of the plane. Always read it from the profile, because a response of the server can replace the object.</summary>
    Hydroplanes.Plane Plane => Hydroplanes.InstanceReadonly.planes![_index]!;

    public Task Setup(int index)
    {
        // Must come first, because Plane looks up the profile with this index.
        _index = index;
        Popup.Board.Localized(Plane.island!.caption);
        _awardsList.Show(Plane.island);
        SetView();
        return Task.CompletedTask;
    }

    void Refresh()
    {
        if (active)
            SetView();
    }

    void SetView()
    {
        // Read once, so that exactly one of the two groups of controls is visible.
        bool isFlying = Plane.IsFlying;
        _islandTimer.Object.Active = SpeedUpPlaneButton.Object.Active = isFlying;
        GetAwardButton.Object.Active = !isFlying;
        if (!isFlying)
            return;
        _islandTimer.Text = Plane.finishTime.TimeLeft.GetFormatter().Countdown;
        _islandTimer.Value = Plane.FlightProgress;
        SpeedUpPlaneButton.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(Plane.finishTime, SpeedupType.Hydroplane));
    }

    async Task SpeedUp()
    {
        // The button can stay visible for up to a second after landing, so the flight is checked
        // again. The lock drops further clicks while a request is running.
        if (Locked || !Plane.IsFlying)
            return;
        using var busy = Lock();
        // Time and price are read once before the wait, so the amount checked and the amount in
        // the request are equal although the countdown goes on.
        var finish = Plane.finishTime;
        int cash = SharedUtils.GetSpeedupCashCost(finish, SpeedupType.Hydroplane);
        bool isPaid = await UserGlobal.SendRequestIfEnough(
            cash, new Hydroplanes.SpeedupPlaneRequest { planeId = _index, cash = cash }, LocationType.Hydroplane, finish, speedupType: SpeedupType.Hydroplane);
        // Without payment the popup stays open, and the lock ends with the method, so the player
        // can try again.
        if (isPaid)
            Close();
    }

    void GetAward()
    {
        Close();
        ChestScreenHydro.Unload(_index).Forget();
    }
}
