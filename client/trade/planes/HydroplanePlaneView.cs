using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>A hydroplane at the pier. It takes off when the player sends it, and lands again when its flight ends.</summary>
/// <remarks>The entity itself stays at the pier, together with its signs. Only its view flies.</remarks>
public sealed class HydroplanePlaneView : EntityBehaviour
{
    /// <summary>The time from the pier until the plane is out of sight, and the time from there back to the pier, in seconds.</summary>
    const float TakeOffTime = 14, LandTime = 18;

    const float Size = .72f, SignHeight = .2f;

    /// <summary>The number of points that are left on the path home when the sound of the plane starts.</summary>
    const int PointsInSight = 2;

    /// <summary>The heights above the water along the path, in world units. The first value is for the point closest to the pier.</summary>
    static readonly float[] Heights = [0, 0, 1.4f, 4.5f, 9, 14];

    /// <summary>The settings for moving along a path. The front of the models is in the direction of -z.</summary>
    static readonly PathOptions Flying = new() { Kind = PathKind.CatmullRom, Forward = -Vector3.UnitZ, Upright = false };

    readonly HydroplanEntityBehaviour _pier;
    readonly LandData.Berth _berth;
    readonly ArrivalAnimation _arrival = new(LandTime, lastPart: 12);
    HydroplaneReadyTooltip? _readyTooltip;
    HydroplaneSpeedupTooltip? _speedupTooltip;
    Timer? _landTimer;
    Tween? _departure;

    LastSeen _lastSeen;

    public HydroplanePlaneView(HydroplanEntityBehaviour pier, int index)
    {
        _pier = pier;
        Index = index;
        _berth = LandData.Instance.planeBerths[index];
    }

    public int Index { get; }

    /// <summary>The state of the plane. Always read it from the profile, because a response of the server can replace the object.</summary>
    public Hydroplanes.Plane PlaneData => Hydroplanes.InstanceReadonly.planes![Index]!;

    /// <summary>The priority of clicks. It is higher than that of the pier behind the plane. A flying plane can't be clicked.</summary>
    public override int tapPriority => PlaneData.IsFlying ? IDefaultTapHandler.Untappable : _pier.tapPriority + 1;

    /// <summary>Whether a flying plane is on the last part of its way home, where the player sees it.</summary>
    bool IsLanding => PlaneData.finishTime.TimeLeft.value <= LandTime;

    public void UpdateView()
    {
        if (View.Alive() is not { } view)
            return;
        _landTimer?.Stop();
        var before = _lastSeen;
        bool isFlying = PlaneData.IsFlying;
        _lastSeen = isFlying ? LastSeen.Away : LastSeen.Home;
        if (!isFlying)
            ShowAtPier(before);
        else if (IsLanding)
            ShowLanding();
        else
            ShowAway(view, before);
    }

    /// <summary>Shows the plane leaving in a scenario. If it is away or landing, it comes to the pier first. Does nothing if it is already leaving.</summary>
    public async Task Leave()
    {
        if (_departure is { IsRunning: true } || !await _arrival.ArriveForScenario(this) || View.Alive() is not { } view)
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
        // In the scenario, the plane has really left the pier, so it now lands as after a flight.
        _lastSeen = LastSeen.Away;
        UpdateView();
    }

    protected override async Task OnSpawn()
    {
        Object.WorldPosition = FieldSpace.ToWorld(_berth.at);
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

    void ShowAtPier(LastSeen before)
    {
        HideSpeedupTooltip();
        if (before == LastSeen.Away)
            _arrival.ArriveSoon(this, Land);
        else if (before == LastSeen.Never)
            Moor();
        UpdateReadyTooltip();
    }

    void ShowLanding()
    {
        HideSpeedupTooltip();
        _arrival.Play(PlaneData.finishTime.TimeLeft.value, Land);
        _landTimer = Timer.SetTimeout(UpdateView, PlaneData.finishTime);
    }

    void ShowAway(EntityView view, LastSeen before)
    {
        UpdateReadyTooltip();
        if (before == LastSeen.Home)
            TakeOff();
        else if (before == LastSeen.Never)
            view.Object.Active = false;
        _landTimer = Timer.SetTimeout(UpdateView, PlaneData.finishTime - Duration.Seconds((int)LandTime));
        ShowSpeedupTooltip(before == LastSeen.Home ? TakeOffTime / 2 : 0).Forget();
    }

    void TakeOff()
    {
        _arrival.Stop();
        View!.Model.PlayAnim("fly");
        _departure = View.Object.FollowPath([FieldSpace.ToWorld(_berth.at), .. Rise(_berth.exit)], TakeOffTime, Flying, Ease.InQuad).OnEnd(isOut =>
        {
            if (isOut)
                View.Alive()?.Object.Active = false;
        });
    }

    Tween Land()
    {
        // Starts the sound only when the plane is near, because its path home begins far away.
        var coming = Flying with
        {
            Passed = point =>
            {
                if (point == _berth.entry.Length - PointsInSight)
                    SoundConfig.C.hydroplaneComeBackEvent.PlayEntityInDefault(this);
            },
        };
        // The path home begins with the farthest point, but the heights begin at the pier.
        var home = Rise([.. _berth.entry.Reverse()]).Reverse();
        View!.Object.Active = true;
        View.Model.PlayAnim("fly");
        return View.Object.FollowPath([.. home, FieldSpace.ToWorld(_berth.at)], LandTime, coming, Ease.OutSine).OnEnd(isThere =>
        {
            if (isThere)
                Moor();
        });
    }

    /// <summary>Puts the plane at the pier, and turns it around for the next flight.</summary>
    void Moor()
    {
        View!.Object.Position = default;
        View.Object.TurnTo(Quaternion.Identity, 2);
        View.Model.PlayAnim("default");
    }

    /// <summary>Converts a path from cells to positions in the world, with increasing height. The path begins at the pier.</summary>
    static IEnumerable<Vector3> Rise(Vector2[] line) =>
        line.Select((point, i) => FieldSpace.ToWorld(point) + new Vector3(0, Heights[Math.Min(i, Heights.Length - 1)], 0));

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

    /// <summary>Shows the sign with the remaining time of the flight.</summary>
    /// <param name="delay">The time until the sign appears, in seconds, so that the plane flies away first.</param>
    async Task ShowSpeedupTooltip(float delay)
    {
        if (delay > 0)
            await delay;
        if (IsDestroyed || !PlaneData.IsFlying || IsLanding || _speedupTooltip.Alive() is { Shown: true })
            return;
        _speedupTooltip = ui.AddUI(new HydroplaneSpeedupTooltip(this), SignHeight);
        await _speedupTooltip.Show(this);
    }

    void HideSpeedupTooltip() => _speedupTooltip.Alive()?.Close();
}
