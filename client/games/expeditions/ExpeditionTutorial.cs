using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The lessons of expeditions: one leads to the event, the others belong to goals on a map.</summary>
public static class ExpeditionTutorial
{
    static readonly Lkey clearObstacle_1 = new("Tutorial.Expedition.3", "Click the grass, then once more to cut it. It costs a little energy.");
    static readonly Lkey clearObstacle_2 = new("Tutorial.Expedition.4", "We go forward, the clouds go back. Cut two more.");
    static readonly Lkey build_1 = new("Tutorial.Expedition.8", "Now the tent. Click it and bring the bread: builders eat first.");

    static CharacterData Ted => GlobalConfigs.Instance.characters.ted;
    static CharacterData Jeff => GlobalConfigs.Instance.characters.jeff;

    public static Task TryStartIntro() => Task.CompletedTask;

    public static async Task StartTutorial(TutorialId id)
    {
        ExpeditionSceneGoalHint.Get()?.InterruptHint();
        Func<ExpeditionTutorialData, Task>? steps = id switch
        {
            TutorialId.ExpeditionClearObstacle1 => StepsObstacleBegin,
            TutorialId.ExpeditionClearObstacle2 => StepsObstacleComplete,
            TutorialId.ExpeditionCompleteBuild => StepsBuild,
            _ => null,
        };
        if (steps != null)
            await TutorialSystem.Start(id, () => steps(GetData(id)));
    }

    static ExpeditionTutorialData GetData(TutorialId id)
    {
        if (WorldController.Instance is not { IsAtHome: false })
            throw new AbortTutorialException("Not at expedition scene");
        return TutorialData.Instance.GetExpeditionTutorial(id) ?? throw new AbortTutorialException($"No ExpeditionTutorialData for {id}");
    }

    static Task StepsObstacleBegin(ExpeditionTutorialData data) => TapObstacle(data, 0, clearObstacle_1, Ted, Pivot.bottomLeft);

    static async Task StepsObstacleComplete(ExpeditionTutorialData data)
    {
        await TapObstacle(data, 0, clearObstacle_2, Ted, Pivot.bottomLeft);
        await TapObstacle(data, 1, null, Ted, Pivot.bottomLeft);
    }

    static async Task StepsBuild(ExpeditionTutorialData data)
    {
        var building = GetExpeditionEntity<ExpeditionBuildingBehaviour>(data, 0);
        await TutorialHelpers.MoveCameraTo(building);
        await TutorialSteps.ForceTapWorld(building, pivot: Pivot.middleTop).ShowText(build_1, Jeff, Pivot.bottomLeft);
        var popup = await TutorialHelpers.WaitForScreen<NeedResourcesPopup>(active: true);
        await TutorialSteps.ForceClickUI(popup.BuyButton, pivot: Pivot.middleTop);
    }

    static async Task TapObstacle(ExpeditionTutorialData data, int step, Lkey? text, CharacterData character, Pivot pivot)
    {
        var obstacle = GetExpeditionEntity<ExpeditionObstacleBehaviour>(data, step);
        if (!obstacle.Spawned)
            throw new AbortTutorialException($"Obstacle {(int)obstacle.SceneId} is not spawned");
        await TutorialHelpers.MoveCameraTo(obstacle);
        await obstacle.ShowTooltip(canShowHint: true);
        var queue = ExpeditionSceneDemolitionQueue.Get();
        do
        {
            var tap = TutorialSteps.ForceTapWorld(obstacle, addArrow: false).AddFinishCondition(() => queue == null || !obstacle.Spawned || queue.IsObstacleInQueue(obstacle));
            if (obstacle.ObstacleTooltip is { } tooltip)
                tap = tap.AllowUIObject(tooltip, pivot: Pivot.middleTop, animate: false);
            await tap.ShowText(text, character, pivot);
            // What the player hasn't energy enough for stays, and leaves the queue.
            await TutorialSteps.Condition(() => !obstacle.Spawned || queue?.IsObstacleInQueue(obstacle) == false);
        }
        while (obstacle.Spawned && Inventory.InstanceReadonly.expeditionEnergy > 0);
    }

    static T GetExpeditionEntity<T>(ExpeditionTutorialData data, int step) where T : ExpeditionEntityBehaviour
    {
        if (data.targets is not { } targets || step < 0 || step >= targets.Length)
            throw new AbortTutorialException($"No target at index {step}");
        return ExpeditionPlayerMap.Get()?.GetEntity(targets[step]) as T ?? throw new AbortTutorialException($"No entity {(int)targets[step].id}");
    }
}
