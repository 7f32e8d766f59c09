using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>The entity of a hydroplane at the pier. The plane takes off when the player sends it, and lands again when its flight ends.</summary>
/// <remarks>The entity itself stays at the pier, together with its signs. Only its <see cref="EntityBehaviour.View"/> flies.</remarks>
public sealed class HydroplanePlaneView : EntityBehaviour
{
    /// <summary>The scale of the models, and the height of the signs above them, in world units.</summary>
    const float Size = .72f, SignHeight = .2f;

    readonly HydroplanEntityBehaviour _pier;
    readonly HydroplaneFlight _flight;

    HydroplaneReadyTooltip? _readyTooltip;

    HydroplaneSpeedupTooltip? _speedupTooltip;

    public HydroplanePlaneView(HydroplanEntityBehaviour pier, int index)
    {
        _pier = pier;
        Index = index;
        _flight = new(this, LandData.Instance.planeBerths[index], UpdateView);
    }

    /// <summary>The index of the plane in the profile, and of its berth at the pier.</summary>
    public int Index { get; }

    /// <summary>The state of the plane. Always read it from the profile, because a response of the server can replace the object.</summary>
    public Hydroplanes.Plane PlaneData => Hydroplanes.InstanceReadonly.planes![Index]!;

    /// <summary>The priority of clicks. It is higher than that of the pier behind the plane. A flying plane can't be clicked.</summary>
    public override int tapPriority => PlaneData.IsFlying ? IDefaultTapHandler.Untappable : _pier.tapPriority + 1;

    /// <summary>Shows the current state of the plane. Called when the planes in the profile change, when the model has loaded, and during flights.</summary>
    public void UpdateView()
    {
        if (View.Alive() == null)
            return;
        bool wasHome = _flight.IsHome;
        _flight.Update(PlaneData.finishTime.TimeLeft.value);
        if (_flight.IsAway)
            ShowSpeedupTooltip(delay: wasHome ? HydroplaneFlight.TakeOffTime / 2 : 0).Forget();
        else
            HideSpeedupTooltip();
        UpdateReadyTooltip();
    }

    // For scenarios in which the plane leaves.
    public Task Leave() => View.Alive() == null ? Task.CompletedTask : _flight.Leave();
    public void Return() => _flight.Return();

    protected override async Task OnSpawn()
    {
        Object.WorldPosition = _flight.Pier;
        await ReplaceView($"hydroplane{Index + 1}");
        UpdateView();
    }

    protected override void OnDespawn() => _flight.StopTimer();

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
        if (IsDestroyed || !_flight.IsAway || _speedupTooltip.Alive() is { Shown: true })
            return;
        _speedupTooltip = ui.AddUI(new HydroplaneSpeedupTooltip(this), SignHeight);
        await _speedupTooltip.Show(this);
    }

    void HideSpeedupTooltip() => _speedupTooltip.Alive()?.Close();
}
