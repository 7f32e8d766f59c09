/*
 * Takes a building through its construction and then hands over to the subclass. OnSpawn either
 * calls OnBuilt at once or listens to VornSchedule, whose changes run OnCollectionChanged, which
 * puts up a pin when the timer has passed. A tap then starts Build, which sends the request for
 * the step, swaps the view and calls OnBuilt. From then on, taps go to OnTapBuilt.
 */
using Corvane.Gui;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane;

/// <summary>A building of the farm: first a building site with a timer, then what it was built for.</summary>
public class BuildingEntityBehaviour : PlayerEntityBehaviour, ICollectionChangedHandler
{
    Pin? _donePin;

    PlayerBuilding? Building => PlayerMap.InstanceReadonly.objects[SceneId] as PlayerBuilding;

    /// <summary>
    /// A record that isn't a PlayerBuilding counts as built, so wherever this is false, Building
    /// can't be null.
    /// </summary>
    public bool IsBuilt => Building is not { IsBuilt: false };

    protected override string ViewAsset => IsBuilt ? base.ViewAsset : $"buildingSite{Math.Clamp((int)Data.sizeX, 1, 5)}";

    /// <summary>It is ready for use: at once, or when its construction has ended.</summary>
    protected virtual void OnBuilt() { }

    protected virtual void OnTapBuilt() { }

    protected sealed override void OnSpawn()
    {
        if (IsBuilt)
        {
            OnBuilt();
            return;
        }
        var clock = VornSchedule.Instance;
        clock.TimestampChange += OnCollectionChanged;
        Own(() => clock.TimestampChange -= OnCollectionChanged);
        // The timer may have run out before the spawn, so this checks once without waiting for the
        // clock.
        OnCollectionChanged();
    }

    protected sealed override void OnTap()
    {
        if (IsBuilt)
            OnTapBuilt();
        else if (Building!.stepTime.Passed)
            Build().Forget();
        else
            SpeedupTooltip.Show(this, View!.Bounds.Max.Y + .3f, Data.icon.guid, Data.caption,
                () => Building is { IsBuilt: false } site ? (site.stepTime, site.buildDuration) : null,
                cash => new PlayerMap.SpeedupBuildingStepRequest { id = SceneId, cash = cash });
    }

    public virtual void OnCollectionChanged()
    {
        // The clock can call this many times; a pin that is already set keeps it from adding a
        // second.
        if (_donePin != null || IsBuilt || !Building!.stepTime.Passed)
            return;
        _donePin = new Pin(Data.icon.guid) { Clicked = Tap };
        WorldUIHolder.Add(this, View!.Bounds.Max.Y + .2f, _donePin);
        _donePin.Bob();
    }

    /// <summary>Takes the scaffolding down.</summary>
    async Task Build()
    {
        using var busy = Lock();
        var response = await new PlayerMap.BuildBuildingStepRequest { id = SceneId };
        _donePin?.Object.Parent?.Destroy();
        SoundConfig.finishConstructEvent.PlayOnce();
        DropSystem.Drop(response.rewards ?? [], Object.WorldPosition);
        await ReplaceView(ViewAsset);
        View.Alive()?.PlayClickAnim();
        OnBuilt();
    }
}
