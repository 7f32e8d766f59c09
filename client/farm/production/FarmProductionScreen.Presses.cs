using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

// Handles presses on the world while the panel is open. A press takes these steps:
// 1. StartGestureControl: the pointer goes down.
// 2. Begin: may start a tool. Waits while the panel is locked during a request, because players often continue with the next field at once.
// 3. StopGestureControl: the pointer goes up, or the camera takes over. Can happen while step 2 is still waiting.
// 4. End: releases the tool. If the press was a click that has started no tool, handles it as a click beside the panel.
public abstract partial class FarmProductionScreen<T>
{
    /// <summary>The current press, or the last one.</summary>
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
        if (!HasPanelAt(point))
            return this;
        // Presses on the panel only reach this method while it is locked. They must not affect the objects behind it.
        App.Pointers.Ignore(Object, "the panel is locked");
        return null;
    }

    bool IGestureControl.stopOnDrag => !DragActive;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        var press = new Press(point, Entity.Scene!.RaycastTap(point));
        // Ignores the second click of a double click if the first one has used a tool on the same object.
        if (_press.IsForTool && press.Target == _press.Target && App.Pointers.IsSecondClick(_press.Since))
        {
            App.Pointers.Ignore(Object, "the click before it used the tool in the same place");
            return;
        }
        _press = press;
        press.Beginning = Begin(press);
        press.Beginning.Forget();
    }

    void IGestureControl.PassOver(Vector2 point)
    {
        if (!DragActive)
            return;
        MoveToolPicture(point);
        OnDragInternal(point);
    }

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds) => true;

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        _press.IsClick = touchUp;
        // Otherwise, Begin calls End.
        if (_press.Beginning.IsCompleted)
            End(_press);
    }

    async Task Begin(Press press)
    {
        bool wasLocked = Locked;
        while (Locked && !IsDestroyed)
            await 0f;
        // The end of a cancelled press isn't reported. Such a press is over when the pointer is up.
        bool isValid = press.IsClick ?? WorldController.Touch != null;
        if (wasLocked && !(isValid && active && !IsLeaving))
        {
            App.Pointers.Ignore(Object, "the panel was locked until it closed or the camera took over the press");
            return;
        }
        StartPress(press.Point);
        press.IsForTool = DragActive;
        if (press.IsClick != null)
            End(press);
    }

    void End(Press press)
    {
        if (DragActive)
        {
            press.IsForTool &= HasUsedTool;
            EndDrag();
        }
        else if (press is { IsClick: true, IsForTool: false } && !Locked
            && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, press.Target ?? Entity))
            TapWorld(press);
    }

    /// <param name="point">The position at which the press began, in screen pixels.</param>
    /// <param name="target">The object under the pointer when the press began, or null. Stored, because the camera may move afterwards.</param>
    protected sealed class Press(Vector2 point, IDefaultTapHandler? target)
    {
        public Vector2 Point => point;
        public IDefaultTapHandler? Target => target;
        public double Since { get; } = App.Pointers.Now;

        /// <summary>The call of <see cref="Begin"/>. It isn't completed while the press is waiting until the panel is unlocked.</summary>
        public Task Beginning { get; set; } = Task.CompletedTask;

        /// <summary>Whether the press counts as the use of a tool. False if it hasn't started one, or if the player has released the tool unused.</summary>
        public bool IsForTool { get; set; }

        /// <summary>Whether the press ended with the release of the pointer. False if it became a drag of the camera, null while it lasts.</summary>
        public bool? IsClick { get; set; }
    }
}
