using Corvane.Gui;

namespace Corvane;

/// <summary>A press on an object of the world, which is a tap if it ends there.</summary>
sealed class GameSceneTapHandler(IDefaultTapHandler handler) : IGestureControl
{
    public bool StopOnDrag => true;

    public void StartGestureControl(Vector2 point) { }

    public bool UpdateGestureControl(Vector2 point, float seconds) => true;

    public void StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp && !ScreenController.Instance.InTransition)
            handler.Tap();
    }
}
