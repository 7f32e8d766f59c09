namespace Corvane;

/// <summary>An event that is played on an expedition.</summary>
public class ExpeditionEventData : ScheduledEventData
{
    public ExpeditionData? expedition;

    /// <summary>Expedition energy that the event gives from time to time.</summary>
    public int energyBonusCount;

    public Duration energyBonusAccumulation = Duration.Days(1);

    /// <summary>Of a quest.</summary>
    public int defaultQuestScore;

    /// <summary>Of an obstacle that costs energy.</summary>
    public int defaultObstacleScore;

    public EventStageAwardData awardData = new();

    /// <summary>Who explains the event.</summary>
    public CharacterData? tutorialCharacter;

    /// <summary>Once it is completed, the player hears of another game when the event is over.</summary>
    public ENodeQuest? neededQuestOnFinish;

    /// <summary>When it is completed, the player hears of another game.</summary>
    public ENodeQuest? neededQuestOnInstant;

    public override Type ProgressType => typeof(ExpeditionEventPromoProgress);
    public override MiniGameType MiniGameType => MiniGameType.Expedition;

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(awardData.scoreSprite);

    public override IEnumerable<IDataValidate> GetValidationComponents() => [awardData];

    public int GetScore(ExpeditionObstacleData obstacle) => obstacle.EnergyCost.exists ? defaultObstacleScore : 0;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (expedition is null)
            result.LogError("Не указан конфиг экспедиции", Validation.Flags.Default);
    }
}
