using Corvane.Gui.Games;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Story;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The tutorials of expeditions. One introduces the event, the others explain goals such as quests and obstacles.</summary>
public static class ExpeditionTutorial
{
    static readonly Lkey intro_1 = new("Tutorial.Expedition.1", "Fancy a trip? I've found a real map. By accident.");
    static readonly Lkey intro_2 = new("Tutorial.Expedition.2", "Click here, and the boat leaves.");
    static readonly Lkey clearObstacle_1 = new("Tutorial.Expedition.3", "Click the grass, then once more to cut it. It costs a little energy.");
    static readonly Lkey clearObstacle_2 = new("Tutorial.Expedition.4", "We go forward, the clouds go back. Cut two more.");
    static readonly Lkey quest_1 = new("Tutorial.Expedition.5", "Driftwood! You'll need finds like this for your tasks.");
    static readonly Lkey quest_2 = new("Tutorial.Expedition.6", "Lost? Click here, and I'll show you the next goal.");
    static readonly Lkey quest_3 = new("Tutorial.Expedition.7", "There it is. I knew it. Well, I hoped.");
    static readonly Lkey build_1 = new("Tutorial.Expedition.8", "Now the tent. Click it: the grass you cut will be our floor.");

    static CharacterData Ted => GlobalConfigs.Instance.characters.ted;
    static CharacterData Jeff => GlobalConfigs.Instance.characters.jeff;

    /// <summary>Starts the tutorial that introduces the event, unless the player has already seen it or other screens are open.</summary>
    public static Task TryStartIntro() =>
        MiniGameTutorial.TryStartIntro<ExpeditionEventData, ExpeditionEventPromoBehaviour>(StepsIntro, TutorialGroup.Expedition);

    public static async Task StartTutorial(TutorialId id)
    {
        ExpeditionSceneGoalHint.Get()?.InterruptHint();
        Func<ExpeditionTutorialData, Task>? steps = id switch
        {
            TutorialId.ExpeditionClearObstacle1 => StepsObstacleBegin,
            TutorialId.ExpeditionClearObstacle2 => StepsObstacleComplete,
            TutorialId.ExpeditionQuest => StepsQuest,
            TutorialId.ExpeditionCompleteBuild => StepsBuild,
            _ => null, // ExpeditionCraft has no steps.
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

    static async Task StepsIntro(ExpeditionEventData data)
    {
        await MiniGameTutorial.ClickEventButton(data, intro_1, data.tutorialCharacter);
        var screen = await TutorialHelpers.WaitForScreen<ExpeditionEventMainScreen>(active: true);
        await TutorialSteps.ForceClickUI(screen.StartButton, pivot: Pivot.middleTop).ShowText(intro_2, data.tutorialCharacter, Pivot.topLeft);
    }

    static Task StepsObstacleBegin(ExpeditionTutorialData data) => TapObstacle(data, 0, clearObstacle_1, Ted, Pivot.bottomRight);

    static async Task StepsObstacleComplete(ExpeditionTutorialData data)
    {
        await TapObstacle(data, 0, clearObstacle_2, Ted, Pivot.bottomRight);
        await TapObstacle(data, 1, null, Ted, Pivot.bottomRight);
    }

    /// <summary>Explains what driftwood is for, then the logbook, and its button that shows the path to a task.</summary>
    static async Task StepsQuest(ExpeditionTutorialData data)
    {
        await TapObstacle(data, 0, quest_1, Jeff, Pivot.bottomRight);
        var hud = MainScreen.Instance?.Object.GetBelow<ExpeditionUIRoot>() ?? throw new AbortTutorialException("Not at MainScreen");
        await TutorialSteps.ForceClickUI(hud.QuestButton, animate: false).ShowText(quest_2, Jeff, Pivot.topLeft);
        var screen = await TutorialHelpers.WaitForScreen<ExpeditionQuestScreen>(active: true);
        if (screen.ActiveQuestView is not { } page)
            return;
        await .5f;
        await TutorialSteps.AnyTap().AddArrow(page.SubTasksList, Pivot.middleLeft, animate: false).ShowText(quest_3, Jeff, Pivot.topLeft);
        var tasks = page.SubTasksList.Object.AllBelow<SubtaskNodeProgressView>().ToArray();
        var obstacleTask = tasks.FirstOrDefault(task => task is { NodeWithHint: ENodeClearObstacle, ShowButton.Object.IsLive: true });
        if (obstacleTask != null)
            await TutorialSteps.ForceClickUI(obstacleTask.ShowButton, pivot: Pivot.middleBottom, animate: false);
    }

    static async Task StepsBuild(ExpeditionTutorialData data)
    {
        var building = GetExpeditionEntity<ExpeditionBuildingBehaviour>(data, 0);
        if (building.IsBuilt)
            return;
        await TutorialHelpers.MoveCameraTo(building);
        var need = building.ui.GetEntityTooltip<ExpeditionBuildTooltip>()?.Object.GetBelow<Bubble>()?.Object;
        await TutorialSteps.ForceTapWorld(building, pivot: Pivot.middleTop).Highlight(need).ShowText(build_1, Jeff, Pivot.bottomRight);
        var popup = await TutorialHelpers.WaitForScreen<NeedResourcesPopup>(active: true);
        // The button is disabled if the player has skipped the previous tutorial and hasn't collected the resources yet.
        if (popup.BuyButton.Interactable)
            await TutorialSteps.ForceClickUI(popup.BuyButton, pivot: Pivot.middleTop);
    }

    /// <summary>Lets the player clear one of the tutorial's targets, or try until the energy is used up. Does nothing if it is already cleared.</summary>
    static async Task TapObstacle(ExpeditionTutorialData data, int step, Lkey? text, CharacterData character, Pivot characterPivot)
    {
        if (ExpeditionScenes.InstanceReadonly.IsCleared(GetTarget(data, step)))
            return;
        var obstacle = GetExpeditionEntity<ExpeditionObstacleBehaviour>(data, step);
        if (!obstacle.Spawned)
            throw new AbortTutorialException($"Obstacle {(int)obstacle.SceneId} is not spawned");
        await TutorialHelpers.MoveCameraTo(obstacle);
        await obstacle.ShowTooltip(canShowHint: true);
        var queue = ExpeditionSceneDemolitionQueue.Get();
        do
        {
            await TutorialSteps.ForceTapWorld(obstacle, addArrow: false)
                .AddFinishCondition(() => !obstacle.Spawned || IsInQueue())
                .AllowUIObject(obstacle.ObstacleTooltip?.Object.GetBelow<Bubble>()?.Object, pivot: Pivot.middleTop, animate: false)
                .ShowText(text, character, characterPivot);
            // If the tap has only opened the tooltip, or if the avatar stops, the obstacle isn't in the queue. The player must then tap it again.
            await TutorialSteps.Condition(() => !obstacle.Spawned || !IsInQueue());
        }
        while (obstacle.Spawned && Inventory.InstanceReadonly.expeditionEnergy > 0);

        // True while the avatar is on the way to the obstacle or clearing it. There is no queue if the player has left the expedition.
        bool IsInQueue() => queue == null || queue.IsObstacleInQueue(obstacle);
    }

    static T GetExpeditionEntity<T>(ExpeditionTutorialData data, int step) where T : ExpeditionEntityBehaviour
    {
        var target = GetTarget(data, step);
        return ExpeditionPlayerMap.Get()?.GetEntity(target) as T ?? throw new AbortTutorialException($"No entity {(int)target.id}");
    }

    static SceneIdRef GetTarget(ExpeditionTutorialData data, int step) =>
        data.targets is { } targets && step >= 0 && step < targets.Length ? targets[step] : throw new AbortTutorialException($"No target at index {step}");
}
