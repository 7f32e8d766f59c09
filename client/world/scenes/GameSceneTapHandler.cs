using Corvane.Story;

namespace Corvane.World;

/// <summary>A press on an object of the world: a tap if it ends soon, a long tap if it is held, and the camera's if it moves.</summary>
sealed class GameSceneTapHandler(IDefaultTapHandler handler) : IGestureControl
{
    /// <summary>In seconds.</summary>
    public const float LongTapDuration = .6f;

    public bool stopOnDrag => true;

    public void StartGestureControl(Vector2 point) => handler.OnTapStarted();

    public bool UpdateGestureControl(Vector2 point, float seconds)
    {
        if (seconds < LongTapDuration || !TutorialSystem.CheckWorldEvents(TutorialEvent.WorldObjectLongTap, handler))
            return true;
        handler.LongTap();
        return false;
    }

    public void StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp && seconds < LongTapDuration && TutorialSystem.CheckWorldEvents(TutorialEvent.WorldObjectTap, handler))
            handler.Tap();
    }
}
