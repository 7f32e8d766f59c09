using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

// Handles presses on the world while the panel is open. A press can start a tool, which the player then uses until the pointer is released.
// A click that starts no tool is a click beside the panel.
public abstract partial class FarmProductionScreen<T>
{
    /// <summary>The last press that wasn't ignored.</summary>
    Press _press = new(default, null);

    /// <summary>Called when the player presses the world. Overrides can start a tool.</summary>
    protected virtual void StartPress(Vector2 point) { }

    /// <summary>Whether the player has used the current tool. By default, taking it is enough; overrides can check whether it was used on a building.</summary>
    protected virtual bool HasUsedTool => true;

    /// <summary>Handles a click beside the panel. By default, closes the panel and passes the click on to the object under the pointer.</summary>
    protected virtual void TapWorld(Press press) => Entity.Scene!.TapBesideSubject(press.Target);

    EntityBehaviour? IWorldTool.Subject => DragActive ? null : Entity;

    void IWorldTool.StopTool() => EndDrag();

    Task<bool> IWorldTool.TryEnd() => CloseForOutsideClick();

    /// <summary>Returns the handler for a press on the world. Normally, this is the panel itself.</summary>
    IGestureControl? IWorldTool.Tap(Vector2 point)
    {
        // While the panel slides away, the scene already handles presses as if no panel were open.
        if (IsLeaving)
            return ((IWorldTool)Entity.Scene!).Tap(point);
        if (!IsPanelShown || !panel.Rect.ContainsScreen(point))
            return this;
        // Presses on the panel only reach this method while it is locked. They must not affect the objects behind it.
        App.Pointers.Ignore(Object, "the panel is locked");
        return null;
    }

    bool IGestureControl.stopOnDrag => !DragActive;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        var press = new Press(point, Entity.Scene!.RaycastTap(point));
        bool isSecondClick = press.Target == _press.Target && App.Pointers.IsSecondClick(_press.Since);
        if (isSecondClick && _press.IsForTool)
        {
            App.Pointers.Ignore(Object, "the click before it used the tool in the same place");
            return;
        }
        _press = press;
        Handle(press).Forget();
    }

    void IGestureControl.PassOver(Vector2 point) => DoDrag(point);

    // Immediately continues Handle. After an ignored press, this has no effect, because the press before it has already ended.
    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp) => _press.End.TrySetResult(touchUp);

    /// <summary>Handles a press from its start to its end.</summary>
    async Task Handle(Press press)
    {
        bool canStart = await WaitForUnlock(press);
        if (canStart)
            StartPress(press.Point);
        // If the press still lasts, only its start is ignored: it can't start a tool, but as a click, it can still reach the object under the pointer.
        else if (press.End.Task.IsCompleted)
            return;
        press.IsForTool = DragActive;
        bool isClick = await press.End.Task;
        if (DragActive)
        {
            press.IsForTool &= HasUsedTool;
            EndDrag();
        }
        // A tool can also end before the press does. The click was still meant for the tool, not for the world.
        else if (isClick && !press.IsForTool && !Locked
            && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, press.Target ?? Entity))
            TapWorld(press);
    }

    /// <summary>Lets a press wait while the panel is locked: players often press the next building during the request for the previous one.</summary>
    /// <returns>Whether the press can start a tool. False if the panel has closed in the meantime, or the camera has taken over the press.</returns>
    async Task<bool> WaitForUnlock(Press press)
    {
        bool hadToWait = Locked;
        await Await.While(() => Locked && !IsDestroyed);
        if (!hadToWait || active && !IsLeaving && press.IsHeldOrClick)
            return true;
        App.Pointers.Ignore(Object, "the panel was locked until it closed or the camera took over the press");
        return false;
    }

    /// <summary>A press on the world beside the panel.</summary>
    /// <param name="Point">The position at which the press began, in screen pixels.</param>
    /// <param name="Target">The object under the pointer when the press began, or null. Stored, because the camera may move afterwards.</param>
    protected sealed record Press(Vector2 Point, IDefaultTapHandler? Target)
    {
        public double Since { get; } = App.Pointers.Now;

        /// <summary>Whether the press belongs to a tool that it has started. It no longer does if the player releases the tool unused.</summary>
        public bool IsForTool { get; set; }

        /// <summary>The end of the press: true for a click, false if the camera has taken over the press. Never completed if the press was cancelled.</summary>
        public TaskCompletionSource<bool> End { get; } = new();

        /// <summary>Whether the pointer is still down, or was released as a click. False if the camera has taken over the press.</summary>
        public bool IsHeldOrClick => End.Task.IsCompleted ? End.Task.Result : WorldController.Touch != null;
    }
}
