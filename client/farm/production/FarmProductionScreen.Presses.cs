using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

// Receives all presses on the world while the panel is open. While the panel is locked, they wait. Then UseTool or HandleClick follows each press to its end.
public abstract partial class FarmProductionScreen<T>
{
    /// <summary>The last press that wasn't ignored, or null.</summary>
    WorldPress? _lastPress;

    /// <summary>True, because players often press the next building while the request for the previous one is still running. The press then waits.</summary>
    internal override bool KeepsEarlyPresses => active;

    /// <summary>Whether the player has used the current tool. By default, taking it is enough; overrides can check whether it was used on a building.</summary>
    protected virtual bool HasUsedTool => true;

    EntityBehaviour? IWorldTool.Subject => DragActive ? null : Entity;
    void IWorldTool.StopTool() => EndDrag();
    Task<bool> IWorldTool.TryEnd() => CloseForOutsideClick();

    IGestureControl? IWorldTool.Tap(Vector2 point)
    {
        // While the panel slides away, the scene already handles presses as if no panel were open.
        if (IsLeaving)
            return ((IWorldTool)Entity.Scene!).Tap(point);
        // Presses on the panel only reach this method while it is locked. They must not affect the objects behind it.
        if (IsPanelShown && panel.Rect.ContainsScreen(point))
        {
            App.Pointers.Ignore(Object, "the panel is locked");
            return null;
        }
        return this;
    }

    bool IGestureControl.stopOnDrag => !DragActive;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        var press = new WorldPress(point, Entity.Scene!.RaycastTap(point));
        if (_lastPress is { IgnoresSecondClick: true } first && first.Target == press.Target && App.Pointers.IsSecondClick(first.Since))
        {
            App.Pointers.Ignore(Object, "the click before it used the tool in the same place");
            return;
        }
        _lastPress = press;
        HandlePress(press).Forget();
    }

    void IGestureControl.PassOver(Vector2 point) => DoDrag(point);
    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp) => _lastPress?.End(touchUp);

    /// <summary>Called when the player presses the world. Overrides can start a tool.</summary>
    protected virtual void StartPress(Vector2 point) { }

    /// <summary>Handles a click beside the panel. By default, closes the panel and passes the click on to the object under the pointer.</summary>
    protected virtual void TapWorld(WorldPress press) => Entity.Scene!.TapBesidePanel(press.Target);

    async Task HandlePress(WorldPress press)
    {
        if (Locked && !await WaitForUnlock(press))
        {
            App.Pointers.Ignore(Object, "the panel was locked until it closed or the camera took over the press");
            return;
        }
        StartPress(press.Point);
        await (DragActive ? UseTool(press) : HandleClick(press));
    }

    /// <summary>Lets the player use the tool that a press has started, until the press ends.</summary>
    async Task UseTool(WorldPress press)
    {
        press.IgnoresSecondClick = true;
        await press.Ended;
        // If another screen or something else has already ended the tool, the player hasn't released it.
        bool isReleasedUnused = DragActive && !HasUsedTool;
        press.IgnoresSecondClick = !isReleasedUnused;
        EndDrag();
    }

    /// <summary>Waits for the end of a press that has started no tool, and handles it if it was a click.</summary>
    async Task HandleClick(WorldPress press)
    {
        bool isClick = await press.Ended;
        // Another finger may have taken a tool from the panel in the meantime.
        if (DragActive)
            EndDrag();
        else if (isClick && !Locked && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, press.Target ?? Entity))
            TapWorld(press);
    }

    /// <summary>Waits until the panel is unlocked. Returns whether the press then still lasts, or was a click.</summary>
    async Task<bool> WaitForUnlock(WorldPress press)
    {
        await Await.While(() => Locked && !IsDestroyed);
        // While another screen is open, nothing reports the end of the press, so the pointer may already be up.
        bool isHeldOrClick = press.Ended.IsCompleted ? press.Ended.Result : WorldController.Touch != null;
        return isHeldOrClick && active && !IsLeaving;
    }
}
