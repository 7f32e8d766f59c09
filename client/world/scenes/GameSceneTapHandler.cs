using Corvane.Story;

namespace Corvane.World;

/// <summary>Handles a press on an object: as a tap if it is released soon, as a long tap if it is held. A drag moves the camera instead.</summary>
sealed class GameSceneTapHandler(IDefaultTapHandler tapHandler) : IGestureControl
{
    /// <summary>The time after which a press becomes a long tap, in seconds.</summary>
    public const float LONG_TAP_DURATION = .6f;

    public void StartGestureControl(Vector2 point) => tapHandler.OnTapStarted();

    public bool UpdateGestureControl(Vector2 point, float seconds)
    {
        if (seconds < LONG_TAP_DURATION || !TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectLongTap, tapHandler))
            return true;
        tapHandler.LongTap();
        return false;
    }

    public void StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp && seconds < LONG_TAP_DURATION && TutorialSystem.CheckWorldEvents(TutorialStep.Event.WorldObjectTap, tapHandler))
            tapHandler.Tap();
    }
}

/// <summary>Handles a press beside an open panel. A click closes the panel. If it hits another object, that object reacts. A drag moves the camera.</summary>
sealed class PanelTapHandler(EntityBehaviour subject) : IGestureControl
{
    /// <summary>The object under the pointer when the press began, since the view may move during the press. Null for the ground.</summary>
    IDefaultTapHandler? _pressed;

    public void StartGestureControl(Vector2 point) => _pressed = subject.Scene?.RaycastTap(point);

    public void StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp)
            subject.Scene?.TapBesidePanel(_pressed);
    }
}
