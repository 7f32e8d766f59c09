namespace Corvane.Story;

/// <summary>Controls a quest for one building of the town. The player is thanked when the building is finished, and collects the rewards later.</summary>
/// <remarks>If the player already has the building, the quest is completed without being shown. The content has no quest of this type yet.</remarks>
public sealed class ScenarioCityBuildingQuestBehaviour : ScenarioClientQuestBehavior
{
    readonly HaveCityBuildingsStep? _cityBuildingStep;

    /// <summary>Ends the wait for the building. Null if it has ended.</summary>
    Action? _stopWaiting;

    public ScenarioCityBuildingQuestBehaviour(ScenarioCityBuildingQuestData data, QuestProgress? progress) : base(data, progress)
    {
        _cityBuildingStep = data.GetHaveCityBuildingStep();
        // If the task is already done, the player was thanked earlier, or needs no thanks.
        if (!IsTaskDone)
            _stopWaiting = PlayerCity.Follow(OnPlayerCityOnChanged);
    }

    /// <summary>Whether the player has the building before the quest has started.</summary>
    public bool Hidden => !running && data.AlreadyComplete;

    public override bool ShowIcon => CanStart && !Hidden;

    /// <summary>False, because the player was already thanked when the building was finished.</summary>
    public override bool HasThanksPage => false;

    /// <summary>Whether the quest is running and its building is finished.</summary>
    bool IsTaskDone => _cityBuildingStep != null && progress?.GetStep(_cityBuildingStep) is { CanComplete: true };

    public override void Dispose()
    {
        StopWaiting();
        base.Dispose();
    }

    protected override Task AutoStart() => Hidden ? Start() : Task.CompletedTask;

    /// <summary>Gives the player the rewards without showing anything.</summary>
    protected override Task PlayEnd() => CompleteQuest();

    void StopWaiting() => Utils.Take(ref _stopWaiting)?.Invoke();

    void OnPlayerCityOnChanged()
    {
        if (_stopWaiting == null || !IsTaskDone)
            return;
        StopWaiting();
        ShowThanks().Forget();
    }

    /// <summary>Plays the quest's last scenario. If it has none, the first of its characters says the thanks.</summary>
    async Task ShowThanks()
    {
        if (data.finishScenario is { } scene)
            await Scenario.Start(scene);
        else if (!data.finishText.EmptyKey)
            await TutorialSystem.Start(async () => await TutorialSteps.AnyTap()
                .ShowText(data.finishText, data.characters.FirstOrDefault(), Pivot.topLeft, TutorialTextType.QuestScenario));
    }
}
