using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>The popup of a plane, with its possible cargo. The player can pay diamonds to end the flight, and unload the plane when it has landed.</summary>
public sealed class HydroSpeedupScreen : UIScreen, IScreenSetup<int>
{
    static readonly Lkey Unload = "Unload";

    readonly Popup _popup = new("", 900, 470);
    readonly HydroplaneItemTooltip _itemTooltip = new();
    readonly IslandCargoList _awardsList;
    readonly Bar _islandTimer = new(Tone.Sky, 48) { Rect = { Anchor = Anchor.BottomLeft, Position = new(64, 66), Size = new(330, 48) } };
    int _index;

    public HydroSpeedupScreen()
    {
        _awardsList = new(_itemTooltip) { Rect = { Anchor = Anchor.FillTop, Position = new(0, -70), Size = new(0, 170) } };
        _popup.Closing = Close;
        SpeedUpPlaneButton.Clicked = () => SpeedUp().Forget();
        GetAwardButton.Clicked = GetAward;
        _popup.Content.Add(_awardsList, _islandTimer, SpeedUpPlaneButton, GetAwardButton);
        Children = [_popup, _itemTooltip];
    }

    public BlockButton SpeedUpPlaneButton { get; } = new(Tone.Plum, radius: 30)
    {
        Glyph = "speedUp",
        Icon = "cash",
        FontSize = 42,
        Rect = { Anchor = Anchor.BottomRight, Position = new(-54, 36), Size = new(380, 104) }
    };

    public BlockButton GetAwardButton { get; } = new BlockButton(Tone.Leaf, radius: 30)
    {
        FontSize = 42,
        Rect = { Anchor = Anchor.Bottom, Position = new(0, 36), Size = new(420, 104) }
    }.Localized(Unload);

    /// <summary>The state of the plane. Always read it from the profile, because a response of the server can replace the object.</summary>
    Hydroplanes.Plane Plane => Hydroplanes.InstanceReadonly.planes![_index]!;

    public Task Setup(int index)
    {
        _index = index;
        _popup.Board.Localized(Plane.island!.caption);
        _awardsList.Show(Plane.island);
        SetView();
        return Task.CompletedTask;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(VornSchedule.EachSecond(Refresh));
    }

    void Refresh()
    {
        if (active)
            SetView();
    }

    void SetView()
    {
        bool isFlying = Plane.IsFlying;
        _islandTimer.Object.Active = SpeedUpPlaneButton.Object.Active = isFlying;
        GetAwardButton.Object.Active = !isFlying;
        if (!isFlying)
            return;
        _islandTimer.Text = Plane.finishTime.TimeLeft.GetFormatter().Countdown;
        _islandTimer.Value = 1 - Plane.finishTime.TimeLeft.value / (float)Math.Max(1, Plane.island!.deliveryTime.value);
        SpeedUpPlaneButton.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(Plane.finishTime, SpeedupType.Hydroplane));
    }

    async Task SpeedUp()
    {
        if (Locked || !Plane.IsFlying)
            return;
        using var busy = Lock();
        var finish = Plane.finishTime;
        int cash = SharedUtils.GetSpeedupCashCost(finish, SpeedupType.Hydroplane);
        if (await UserGlobal.SendRequestIfEnough(
            cash, new Hydroplanes.SpeedupPlaneRequest { planeId = _index, cash = cash }, LocationType.Hydroplane, finish, speedupType: SpeedupType.Hydroplane))
            Close();
    }

    void GetAward()
    {
        Close();
        ChestScreenHydro.Unload(_index).Forget();
    }
}
