using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>A hydroplane at the pier. It takes off when it is sent, sets out for home early enough, and then waits with its cargo.</summary>
/// <remarks>The entity stays at its berth, with the signs; its view flies.</remarks>
public sealed class HydroplanePlaneView : EntityBehaviour
{
    /// <summary>Seconds from the pier until it is out of sight, and from there back.</summary>
    const float TakeOffTime = 14, LandTime = 18;

    const float Size = .72f, SignHeight = .2f;

    /// <summary>Of its way home: from the first of them on it is seen and heard.</summary>
    const int PointsInSight = 2;

    /// <summary>Cells over the water, at the points of its way from the one where it lifts off.</summary>
    static readonly float[] Heights = [0, 0, 1.4f, 4.5f, 9, 14];

    /// <summary>Models look at the viewer.</summary>
    static readonly PathOptions Flying = new() { Kind = PathKind.CatmullRom, Forward = -Vector3.UnitZ, Upright = false };

    readonly HydroplanEntityBehaviour _pier;
    readonly LandData.Berth _berth;
    readonly WayHome _wayHome = new(LandTime, hurryFrom: 12);
    HydroplaneReadyTooltip? _readyTooltip;
    HydroplaneSpeedupTooltip? _speedupTooltip;
    Timer? _landTimer;
    Tween? _departure;

    /// <summary>Null until it is first shown: then it is where it is, and takes no part in a journey.</summary>
    bool? _wasFlying;

    public HydroplanePlaneView(HydroplanEntityBehaviour pier, int index)
    {
        (_pier, Index) = (pier, index);
        _berth = LandData.Instance.planeBerths[index];
    }

    /// <summary>Its place among the player's planes.</summary>
    public int Index { get; }

    /// <summary>Read anew each time: an answer of the server may replace it.</summary>
    public Hydroplanes.Plane PlaneData => Hydroplanes.InstanceReadonly.planes![Index]!;

    /// <summary>It lies before the pier, and is meant first.</summary>
    public override int tapPriority => PlaneData.IsFlying ? IDefaultTapHandler.Untappable : _pier.tapPriority + 1;

    public void UpdateView()
    {
        if (View.Alive() is not { } view)
            return;
        _landTimer?.Stop();
        var (plane, before) = (PlaneData, _wasFlying);
        _wasFlying = plane.IsFlying;
        if (_wasFlying == false)
        {
            HideSpeedupTooltip();
            if (before == true)
                _wayHome.Hurry(this, Land);
            else if (before == null)
                Moor();
            UpdateReadyTooltip();
            return;
        }
        float left = plane.finishTime.TimeLeft.value;
        if (left <= LandTime)
        {
            HideSpeedupTooltip();
            _wayHome.GoOn(left, Land);
            _landTimer = Timer.SetTimeout(UpdateView, plane.finishTime);
            return;
        }
        UpdateReadyTooltip();
        if (before == false)
            TakeOff();
        else if (before == null)
            view.Object.Active = false;
        _landTimer = Timer.SetTimeout(UpdateView, plane.finishTime - Duration.Seconds((int)LandTime));
        ShowSpeedupTooltip(before == false ? TakeOffTime / 2 : 0).Forget();
    }

    /// <summary>A scene shows how it leaves, wherever it has been. If it is leaving already, that is what one sees.</summary>
    public async Task Leave()
    {
        if (_departure is { IsRunning: true } || !await _wayHome.ComeForScene(this) || View.Alive() is not { } view)
            return;
        _landTimer?.Stop();
        view.Object.Active = true;
        TakeOff();
    }

    /// <summary>The scene is over: it comes home, unless it is on a journey.</summary>
    public void Return()
    {
        if (!_wayHome.EndScene())
            return;
        _wasFlying = true;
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

    void TakeOff()
    {
        _wayHome.Stop();
        View!.Model.PlayAnim("fly");
        _departure = View.Object.FollowPath([FieldSpace.ToWorld(_berth.at), .. Rise(_berth.exit)], TakeOffTime, Flying, Ease.InQuad).OnEnd(isOut =>
        {
            if (isOut)
                View.Alive()?.Object.Active = false;
        });
    }

    Tween Land()
    {
        // The way home begins far behind the horizon.
        var coming = Flying with
        {
            Passed = point =>
            {
                if (point == _berth.entry.Length - PointsInSight)
                    SoundConfig.C.hydroplaneComeBackEvent.PlayEntityInDefault(this);
            },
        };
        View!.Object.Active = true;
        View.Model.PlayAnim("fly");
        return View.Object.FollowPath([.. Rise([.. _berth.entry.Reverse()]).Reverse(), FieldSpace.ToWorld(_berth.at)], LandTime, coming, Ease.OutSine).OnEnd(isThere =>
        {
            if (isThere)
                Moor();
        });
    }

    /// <summary>It turns round where it lies, ready to leave.</summary>
    void Moor()
    {
        View!.Object.Position = default;
        View.Object.TurnTo(Quaternion.Identity, _wasFlying == null ? 0 : 2);
        View.Model.PlayAnim("default");
    }

    /// <summary>The way out leads from the water into the air.</summary>
    static IEnumerable<Vector3> Rise(Vector2[] line) => line.Select((point, i) => FieldSpace.ToWorld(point) + new Vector3(0, Heights[Math.Min(i, Heights.Length - 1)], 0));

    void UpdateReadyTooltip()
    {
        if (!PlaneData.IsFinishFly)
            _readyTooltip.Alive()?.Close();
        else if (_readyTooltip.Alive() is { Shown: true } shown)
            shown.UpdateCargo();
        else
            (_readyTooltip = ui.AddUI(new HydroplaneReadyTooltip(this), SignHeight)).Show(this).Forget();
    }

    /// <param name="delay">Seconds in which the plane is still seen.</param>
    async Task ShowSpeedupTooltip(float delay)
    {
        if (delay > 0)
            await delay;
        if (IsDestroyed || !PlaneData.IsFlying || PlaneData.finishTime.TimeLeft.value <= LandTime || _speedupTooltip.Alive() is { Shown: true })
            return;
        await (_speedupTooltip = ui.AddUI(new HydroplaneSpeedupTooltip(this), SignHeight)).Show(this);
    }

    void HideSpeedupTooltip() => _speedupTooltip.Alive()?.Close();
}
