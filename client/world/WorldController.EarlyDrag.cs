using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.World;

// Lets the camera follow early drags, which began while a screen was opening or closing. The world often gets no pointer events for them.
public sealed partial class WorldController
{
    /// <summary>Remembers where an early drag began, until the camera follows it or the player releases the pointer.</summary>
    readonly PendingDrag _earlyDrag = new();

    bool IsWorldInFront => ScreenController.Instance.IsScreen<MainScreen>() && !ScreenController.Instance.IsBusy;
    bool IsWorldFree => CurrentScene is { WorldToolActive: false } && !Locked;
    bool IsPressFree => _currentGestureControl == null && App.Pointers.Gate == null;

    /// <summary>Lets the camera follow an early drag as soon as the world is in front and nothing else uses the press. Must be called in each frame.</summary>
    void FollowEarlyDrag()
    {
        bool isPressBlocked = Touch != null && ScreenController.Instance.InTransition;
        var start = _earlyDrag.Find(Touch, isPressBlocked);
        if (start == null || !IsWorldInFront || !IsWorldFree || !IsPressFree || !CanDragCamera)
            return;
        _earlyDrag.Use();
        BeginGesture(CameraController, start.Value);
    }
}
