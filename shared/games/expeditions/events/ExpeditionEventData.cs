namespace Corvane;

/// <summary>An event that takes place on an expedition.</summary>
public class ExpeditionEventData : ScheduledEventData
{
    public ExpeditionData? expedition;

    /// <summary>The amount of free expedition energy that the player can collect once per <see cref="energyBonusAccumulation"/>.</summary>
    public int energyBonusCount;

    public Duration energyBonusAccumulation = Duration.Days(1);

    /// <summary>The points for completing a quest of the expedition.</summary>
    public int defaultQuestScore;

    /// <summary>The points for clearing any obstacle that costs energy. Other obstacles give no points.</summary>
    public int defaultObstacleScore;

    public EventStageAwardData awardData = new();

    /// <summary>The character who explains the event.</summary>
    public CharacterData? tutorialCharacter;

    /// <summary>If set, the client advertises another game (<c>FarrowindMigrationScreen</c>) at the end of the event, even if the quest isn't done.</summary>
    public ENodeQuest? neededQuestOnFinish;

    /// <summary>When the player completes this quest, the client immediately advertises another game (<c>FarrowindMigrationScreen</c>).</summary>
    public ENodeQuest? neededQuestOnInstant;

    public override Type ProgressType => typeof(ExpeditionEventPromoProgress);
    public override MiniGameType MiniGameType => MiniGameType.Expedition;

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(awardData.ScoreSprite);

    public override IEnumerable<IDataValidate> GetValidationComponents() => [awardData];

    public int GetScore(ExpeditionObstacleData obstacle) => obstacle.EnergyCost.exists ? defaultObstacleScore : 0;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (expedition is null)
            result.LogError("Не указан конфиг экспедиции", Validation.Flags.Default);
    }
}
