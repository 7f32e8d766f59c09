using Corvane.Modules;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Shell;

// When nothing else wants to be shown, the player learns something new.
public static partial class AutoScreenSystem
{
    /// <summary>Each tutorial knows itself whether its moment has come. Nobody learns anything else before the first of them.</summary>
    static void TryStartTutorial()
    {
        // The connection may be gone.
        if (Profile.current == null || Locked || IsPlayerBusy || TutorialSystem.locked || !IsMainScreen || WorldController.Instance is not { } world)
            return;
        bool isBeginner = !Tutorial.InstanceReadonly.IsFinished(TutorialId.FirstStartOrder);
        foreach (var lesson in Features.All<Lesson>())
            if (lesson.IsAway != world.IsAtHome)
            {
                lesson.TryStart().Forget();
                if (isBeginner)
                    return;
            }
    }
}
