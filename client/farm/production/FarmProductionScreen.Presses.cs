using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

// Receives all presses on the world while the panel is open. HandlePress takes each through these steps:
// 1. While the panel is locked, the press waits.
// 2. StartPress can start a tool. If it does, UseTool lets the player use the tool until the press ends.
// 3. Otherwise, HandleClick waits for the end of the press. If it was a click, TapWorld handles it.
public abstract partial class FarmProductionScreen<T>
{
    /// <summary>The last press that wasn't ignored, or null.</summary>
    WorldPress? _lastPress;

    /// <summary>True while the panel is on top. Players often press the next building while the request for the previous one still locks the panel.</summary>
    internal override bool KeepsEarlyPresses => active;

    /// <summary>Whether the player has used the current tool on a building. Panels whose <see cref="StartPress"/> starts a tool must override this.</summary>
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
        if (IsSecondClickAfterUse(press))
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

    /// <summary>Returns whether a press belongs to a double click whose first click has used a tool in the same place.</summary>
    bool IsSecondClickAfterUse(WorldPress press) =>
        _lastPress is { IgnoresSecondClick: true } first && first.Target == press.Target && App.Pointers.IsSecondClick(first.Since);

    async Task HandlePress(WorldPress press)
    {
        bool canHandle = !Locked || await WaitForUnlock(press);
        if (!canHandle)
        {
            App.Pointers.Ignore(Object, "the panel was locked until it closed or the camera took over the press");
            return;
        }
        StartPress(press.Point);
        await (DragActive ? UseTool(press) : HandleClick(press));
    }

    async Task UseTool(WorldPress press)
    {
        // Set in advance, because the panel isn't always told how a press ends.
        press.IgnoresSecondClick = true;
        await press.Ended;
        // The player has released the tool without using it. If it is no longer active, something else has ended it, such as another screen.
        if (DragActive && !HasUsedTool)
            press.IgnoresSecondClick = false;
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

    /// <summary>Waits until the panel is unlocked. Returns whether it is still on top, and the press still lasts or was a click.</summary>
    async Task<bool> WaitForUnlock(WorldPress press)
    {
        await Await.While(() => Locked && !IsDestroyed);
        return press.IsHeldOrClick && active && !IsLeaving;
    }
}
