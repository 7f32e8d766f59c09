using Corvane.Gui;
using Corvane.Gui.Town;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Town;

// The tutorial in which the player names the dog and collects its first reward.
public sealed partial class GameSceneFarmDog
{
    async Task FirstRewardTutorialSteps()
    {
        if (DogEntity is not { } dog)
            return;
        await ScreenController.Instance.CloseAllScreens();
        var camera = WorldController.Instance!.CameraController;
        float size = camera.Size;
        await camera.MoveCameraTo(dog.Object.WorldPosition);
        Track(AnalyticsEvent.FarmDogStatStep.DogNameScreenShowed);
        await ScreenController.Screen<FarmDogNameScreen>().Show().AllowInTutorial();
        // The camera zooms in as far as the scene allows.
        await camera.MoveCameraTo(dog.Object.WorldPosition, customSize: 0);
        await TutorialSteps.ForceTapWorld(dog, finish: false, addArrow: false)
            .AllowUIObject(dog.DogEntityTooltip?.RewardRoot.Object, pivot: Pivot.middleTop)
            .AddFinishCondition(() => !CanClaimDailyReward);
        Track(AnalyticsEvent.FarmDogStatStep.GotDogFirstReward);
        await camera.MoveCameraTo(dog.Object.WorldPosition, size);
        // The player should see the reward arrive before the next scenario starts.
        await 1.2f;
    }
}
