using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Farm;

// Handles presses on the world while the panel is open. Begin can start a tool when the pointer goes down, and End ends its use when the pointer goes up
// or the camera takes over. If no tool was used, the press was a click beside the panel. While the panel is locked, a press has to wait in Begin. If the
// pointer goes up in the meantime, Begin calls End.
public abstract partial class FarmProductionScreen<T>
{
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

    /// <summary>Returns the handler for a press on the world. While the panel slides away, the objects of the world handle presses as usual.</summary>
    /// <remarks>While the panel is locked, presses on it also reach this method. They are ignored, so that they don't affect objects behind it.</remarks>
    IGestureControl? IWorldTool.Tap(Vector2 point)
    {
        if (IsLeaving)
            return ((IWorldTool)Entity.Scene!).Tap(point);
        if (!HasPanelAt(point))
            return this;
        App.Pointers.Ignore(Object, "the panel is locked");
        return null;
    }

    /// <summary>Whether a drag ends the gesture and moves the camera. False while the player is using a tool.</summary>
    bool IGestureControl.stopOnDrag => !DragActive;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        var press = new Press(point, Entity.Scene!.RaycastTap(point));
        // Ignores the second click of a double click if the first one has used a tool on the same object.
        if (_press.IsForTool && press.Target == _press.Target && App.Pointers.IsSecondClick(_press.Since))
            App.Pointers.Ignore(Object, "the click before it used the tool in the same place");
        else
            Begin(_press = press).Forget();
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
        if (!_press.IsEarly)
            End(_press);
    }

    async Task Begin(Press press)
    {
        if (Locked && !await WaitForUnlock(press))
        {
            App.Pointers.Ignore(Object, "the panel was locked until it closed or the camera took over the press");
            return;
        }
        StartPress(press.Point);
        press.IsForTool = DragActive;
        if (press.IsClick != null)
            End(press);
    }

    /// <summary>Waits until the screen is unlocked, so that presses during a request aren't lost. Players often continue with the next field at once.</summary>
    /// <returns>False if the panel has closed in the meantime, or if the press has become a drag of the camera.</returns>
    async Task<bool> WaitForUnlock(Press press)
    {
        press.IsEarly = true;
        while (Locked && !IsDestroyed)
            await 0f;
        press.IsEarly = false;
        // If the press has neither ended here nor is the pointer still down, the camera has taken over.
        bool isValid = press.IsClick ?? WorldController.Touch != null;
        return active && !IsLeaving && isValid;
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

    /// <summary>A press on the world.</summary>
    /// <param name="point">The position at which the press began, in screen pixels.</param>
    /// <param name="target">The object under the pointer when the press began, or null. Stored, because the camera may move afterwards.</param>
    protected sealed class Press(Vector2 point, IDefaultTapHandler? target)
    {
        public Vector2 Point => point;
        public IDefaultTapHandler? Target => target;
        public double Since { get; } = App.Pointers.Now;

        /// <summary>Whether the press is waiting until the screen is unlocked.</summary>
        public bool IsEarly { get; set; }

        /// <summary>Whether the press has started a tool. After the press has ended, whether the player has also used that tool.</summary>
        public bool IsForTool { get; set; }

        /// <summary>Whether the press ended with the release of the pointer. False if it became a drag of the camera, null while it lasts.</summary>
        public bool? IsClick { get; set; }
    }
}
