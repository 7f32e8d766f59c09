using Corvane.Story;
using Corvane.World;

namespace Corvane.Shell;

// Starts tutorials when no screen is waiting to be shown.
public static partial class AutoScreenSystem
{
    /// <summary>Starts the current map's tutorials whose conditions are met. <see cref="TutorialSystem"/> runs only one at a time.</summary>
    static void TryStartTutorial()
    {
        // The profile is null after a disconnect.
        if (Profile.current == null || Locked || IsPlayerBusy || TutorialSystem.locked || !IsMainScreen || WorldController.Instance is not { } world)
            return;
        // New players first complete the tutorials of FirstStartTutorial, which is the first in the list.
        bool isBeginner = !Tutorial.InstanceReadonly.IsFinished(TutorialId.FirstStartOrder);
        foreach (var tutorial in Features.All<AutoTutorial>().Where(tutorial => tutorial.IsAway == !world.IsAtHome))
        {
            tutorial.TryStart().Forget();
            if (isBeginner)
                return;
        }
    }
}
