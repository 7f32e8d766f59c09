using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Works while the main screen is in a state of its own, and ends with a result.</summary>
/// <typeparam name="TResult">What the player has decided.</typeparam>
/// <typeparam name="TData">What the tool needs to know.</typeparam>
public abstract class EditEntityToolBase<TResult, TData> : ObjectStateController<MainScreen>, IGestureControl, IWorldTool, IEditTool where TResult : class
{
    TaskCompletionSource<TResult?>? _result;

    /// <summary>Null between edits, and where no single thing is edited.</summary>
    public EntityBehaviour? Entity { get; private set; }

    public virtual bool stopOnDrag => false;

    /// <returns>Null when the player changed their mind.</returns>
    public Task<TResult?> StartEditing(EntityBehaviour? entity, TData data)
    {
        StopEditing();
        Entity = entity;
        var result = _result = new();
        var world = WorldController.Instance!;
        world.CurrentScene!.StartWorldTool(this);
        ExpansionZonesLineWorldComponent.Get()?.ShowZones();
        OnStartEditing(data);
        return result.Task;
    }

    public void StopEditing() => StopEditing(null);

    void IWorldTool.StopTool() => StopEditing();

    IGestureControl IWorldTool.Tap(Vector2 point) => this;

    public abstract void StartGestureControl(Vector2 point);

    public abstract bool UpdateGestureControl(Vector2 point, float seconds);

    public abstract void StopGestureControl(Vector2 point, float seconds, bool touchUp);

    protected void StopEditing(TResult? decision)
    {
        if (_result is not { } result)
            return;
        _result = null;
        OnStopEditing();
        ExpansionZonesLineWorldComponent.Get()?.HideZones();
        WorldController.Instance?.CurrentScene?.StopWorldTool(this);
        Entity = null;
        IgnoreSecondClick().Forget();
        result.SetResult(decision);
    }

    protected abstract void OnStartEditing(TData data);

    protected abstract void OnStopEditing();

    protected override void OnDestroy() => StopEditing();

    /// <summary>The button is gone, and a double click would go on to what stands behind it.</summary>
    static async Task IgnoreSecondClick()
    {
        if (WorldController.Instance is not { } world)
            return;
        using (world.Lock())
            await Wait.RealSeconds(.25f);
    }
}
