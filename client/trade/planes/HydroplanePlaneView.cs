using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>A hydroplane at the pier. It takes off when the player sends it, and lands again when its flight ends.</summary>
/// <remarks>The entity itself stays at the pier, together with its signs. Only its view flies.</remarks>
public sealed class HydroplanePlaneView : EntityBehaviour
{
    const float Size = .72f, SignHeight = .2f;

    /// <summary>The part of the way home that the player sees after ending a flight early, in seconds.</summary>
    const float LastPart = 12;

    readonly HydroplanEntityBehaviour _pier;
    readonly HydroplaneFlight _flight;
    readonly ArrivalAnimation _arrival;
    HydroplaneReadyTooltip? _readyTooltip;
    HydroplaneSpeedupTooltip? _speedupTooltip;

    /// <summary>Calls <see cref="UpdateView"/> when a flying plane must begin to land, and again at the end of the flight.</summary>
    Timer? _landTimer;
    Tween? _departure;

    /// <summary>Where the plane was at the last update. If it has left or come back since then, the player sees it flying.</summary>
    LastSeen _lastSeen;

    public HydroplanePlaneView(HydroplanEntityBehaviour pier, int index)
    {
        _pier = pier;
        Index = index;
        _flight = new(this, LandData.Instance.planeBerths[index]);
        _arrival = new(this, _flight.Land, HydroplaneFlight.LandTime, LastPart);
    }

    public int Index { get; }

    /// <summary>The state of the plane. Always read it from the profile, because a response of the server can replace the object.</summary>
    public Hydroplanes.Plane PlaneData => Hydroplanes.InstanceReadonly.planes![Index]!;

    /// <summary>The priority of clicks. It is higher than that of the pier behind the plane. A flying plane can't be clicked.</summary>
    public override int tapPriority => PlaneData.IsFlying ? IDefaultTapHandler.Untappable : _pier.tapPriority + 1;

    /// <summary>Whether the plane is flying and doesn't have to land yet.</summary>
    bool IsAway => PlaneData.IsFlying && PlaneData.finishTime.TimeLeft.value > HydroplaneFlight.LandTime;

    /// <summary>Shows the current state of the plane. Called when the planes in the profile change, when the model has loaded, and by the timer.</summary>
    public void UpdateView()
    {
        if (View.Alive() is not { } view)
            return;
        _landTimer?.Stop();
        var before = _lastSeen;
        _lastSeen = PlaneData.IsFlying ? LastSeen.Away : LastSeen.Home;
        if (IsAway)
            ShowAway(view, before);
        else if (PlaneData.IsFlying)
            ShowLanding();
        else if (before == LastSeen.Away)
            _arrival.ArriveSoon();
        else if (before == LastSeen.Never)
            _flight.Moor();
        if (!IsAway)
            HideSpeedupTooltip();
        UpdateReadyTooltip();
    }

    /// <summary>Shows the plane leaving in a scenario. If it is away or landing, it comes to the pier first. Does nothing if it is already leaving.</summary>
    public async Task Leave()
    {
        if (_departure is { IsRunning: true } || !await _arrival.ArriveForScenario() || View.Alive() is not { } view)
            return;
        _landTimer?.Stop();
        view.Object.Active = true;
        TakeOff();
    }

    /// <summary>Brings the plane back after a scenario in which it left. If the player has really sent the plane away, it stays away.</summary>
    /// <remarks>Does nothing if no scenario has called <see cref="Leave"/>.</remarks>
    public void Return()
    {
        if (!_arrival.EndScenario())
            return;
        // The scenario has sent the plane away, so UpdateView must let it land as after a flight.
        _lastSeen = LastSeen.Away;
        UpdateView();
    }

    protected override async Task OnSpawn()
    {
        Object.WorldPosition = _flight.Pier;
        await ReplaceView($"hydroplane{Index + 1}");
        UpdateView();
    }

    protected override void OnDespawn() => _landTimer?.Stop();

    protected override void OnReplaceView()
    {
        View!.Object.Scale = new(Size);
        View.isReflected = true;
        ui.CenterOffset = new(0, View.Bounds.Max.Y * Size, 0);
    }

    /// <summary>Handles a click on the plane or on one of its signs.</summary>
    protected override async Task OnTap()
    {
        if (_readyTooltip.Alive() is { Shown: true })
        {
            await View!.PlayClickAnim();
            if (!IsDestroyed)
                await ChestScreenHydro.Unload(Index);
        }
        else if (_speedupTooltip.Alive() is { Shown: true })
            await ScreenController.Screen<HydroSpeedupScreen>().Show(Index);
        else
            _pier.Tap();
    }

    protected override void OnLongTap() => Tap();

    void ShowAway(EntityView view, LastSeen before)
    {
        if (before == LastSeen.Home)
            TakeOff();
        else if (before == LastSeen.Never)
            view.Object.Active = false;
        _landTimer = Timer.SetTimeout(UpdateView, PlaneData.finishTime - Duration.Seconds((int)HydroplaneFlight.LandTime));
        ShowSpeedupTooltip(before == LastSeen.Home ? HydroplaneFlight.TakeOffTime / 2 : 0).Forget();
    }

    void ShowLanding()
    {
        _arrival.Play(PlaneData.finishTime.TimeLeft.value);
        _landTimer = Timer.SetTimeout(UpdateView, PlaneData.finishTime);
    }

    void TakeOff()
    {
        _arrival.Stop();
        _departure = _flight.TakeOff();
    }

    /// <summary>Shows the items of a plane that has landed on a sign, or closes the sign.</summary>
    void UpdateReadyTooltip()
    {
        if (!PlaneData.IsFinishFly)
            _readyTooltip.Alive()?.Close();
        else if (_readyTooltip.Alive() is { Shown: true } shown)
            shown.UpdateCargo();
        else
        {
            _readyTooltip = ui.AddUI(new HydroplaneReadyTooltip(this), SignHeight);
            _readyTooltip.Show(this).Forget();
        }
    }

    /// <summary>Shows the remaining time of a flight on a sign.</summary>
    /// <param name="delay">The time until the sign appears, in seconds, so that the plane flies away first.</param>
    async Task ShowSpeedupTooltip(float delay)
    {
        if (delay > 0)
            await delay;
        if (IsDestroyed || !IsAway || _speedupTooltip.Alive() is { Shown: true })
            return;
        _speedupTooltip = ui.AddUI(new HydroplaneSpeedupTooltip(this), SignHeight);
        await _speedupTooltip.Show(this);
    }

    void HideSpeedupTooltip() => _speedupTooltip.Alive()?.Close();
}
