namespace Corvane.Story;

/// <summary>Controls a quest for one building of the town. If the player has the building already, the quest completes without being shown.</summary>
public sealed class ScenarioCityBuildingQuestBehaviour : ScenarioClientQuestBehavior
{
    readonly HaveCityBuildingsStep? _cityBuildingStep;

    /// <summary>Ends the wait for the building. Null if the quest no longer waits for it.</summary>
    Action? _stopFollowing;

    public ScenarioCityBuildingQuestBehaviour(ScenarioCityBuildingQuestData data, QuestProgress? progress) : base(data, progress)
    {
        _cityBuildingStep = data.GetHaveCityBuildingStep();
        // If the building is already finished, the player was thanked earlier, or needs no thanks.
        if (!IsBuilt)
            _stopFollowing = PlayerCity.Follow(OnPlayerCityOnChanged);
    }

    /// <summary>Whether the player has the building before the quest has started. The quest then needs neither an icon nor thanks.</summary>
    public bool Hidden => !running && data.AlreadyComplete;

    public override bool ShowIcon => CanStart && !Hidden;

    /// <summary>False, because the player is thanked when the building is finished, and not when the quest is completed.</summary>
    public override bool HasThanksPage => false;

    /// <summary>Whether the quest is running and its building is finished.</summary>
    bool IsBuilt => _cityBuildingStep != null && progress?.GetStep(_cityBuildingStep) is { CanComplete: true };

    public override void Dispose()
    {
        StopFollowing();
        base.Dispose();
    }

    protected override Task AutoStart() => Hidden ? Start() : Task.CompletedTask;

    /// <summary>Gives the player the rewards without showing anything.</summary>
    protected override Task PlayEnd() => CompleteQuest();

    void StopFollowing() => Utils.Take(ref _stopFollowing)?.Invoke();

    /// <summary>Thanks the player once, as soon as the building is finished.</summary>
    void OnPlayerCityOnChanged()
    {
        if (_stopFollowing == null || !IsBuilt)
            return;
        StopFollowing();
        ShowThanks().Forget();
    }

    /// <summary>Plays the quest's last scenario. If it has none, the first of its characters says the thanks.</summary>
    async Task ShowThanks()
    {
        if (data.finishScenario is { } scene)
            await Scenario.Start(scene);
        else if (!data.finishText.EmptyKey)
            await TutorialSystem.Start(async () => await TutorialSteps.AnyTap(allow: false)
                .ShowText(data.finishText, data.characters.FirstOrDefault(), Pivot.topLeft, TutorialTextType.QuestScenario, 1));
    }
}
