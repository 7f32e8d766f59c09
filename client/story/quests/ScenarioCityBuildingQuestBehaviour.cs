namespace Corvane.Story;

/// <summary>Controls a quest for one building of the town. If the player has the building already, the quest completes without being shown.</summary>
public sealed class ScenarioCityBuildingQuestBehaviour : ScenarioClientQuestBehavior
{
    readonly HaveCityBuildingsStep? _cityBuildingStep;
    Action? _stopFollowing;

    public ScenarioCityBuildingQuestBehaviour(ScenarioCityBuildingQuestData data, QuestProgress? progress) : base(data, progress)
    {
        _cityBuildingStep = data.GetHaveCityBuildingStep();
        if (!IsBuilt(progress))
            _stopFollowing = PlayerCity.Follow(OnPlayerCityOnChanged);
    }

    public bool Hidden => !running && data.AlreadyComplete;

    public override bool ShowIcon => CanStart && !Hidden;

    public override bool HasThanksPage => false;

    /// <summary>Completes the quest without its final scenario, which plays as soon as the building is finished.</summary>
    public override Task Complete() => CompleteSilently();

    public override void Dispose()
    {
        StopFollowing();
        base.Dispose();
    }

    protected override Task AutoStart() => Hidden ? Start() : Task.CompletedTask;

    bool IsBuilt(QuestProgress? progress) => _cityBuildingStep != null && progress?.GetStep(_cityBuildingStep) is { CanComplete: true };

    void StopFollowing() => Utils.Take(ref _stopFollowing)?.Invoke();

    void OnPlayerCityOnChanged()
    {
        if (_stopFollowing == null || !running || !IsBuilt(progress))
            return;
        StopFollowing();
        ShowThanks().Forget();
    }

    async Task ShowThanks()
    {
        if (data.finishScenario is { } scene)
            await Scenario.Start(scene);
        else if (!data.finishText.EmptyKey)
            await TutorialSystem.Start(async () => await TutorialSteps.AnyTap(allow: false)
                .ShowText(data.finishText, data.characters.FirstOrDefault(), Pivot.topLeft, TutorialTextType.QuestScenario, 1));
    }
}
