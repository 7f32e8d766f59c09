using Corvane.Modules;

namespace Corvane;

// The points of the event, and the awards for the stages that the player reaches with them. EventAwardsUtils gives these awards.
public sealed partial class ExpeditionEventPromoProgress : IEventStageAwardsProgress, IServerEventObserver<Expeditions.ENodeComplete>,
    IServerEventObserver<ExpeditionScenes.ObstacleCleared>
{
    public EventStageAwardData AwardData => Data.awardData;

    /// <summary>Whether the player has reached a stage whose award wasn't collected yet.</summary>
    public bool HasAvailableStageAwards => EventAwardsUtils.HasPersonalAward(lastAwardScore, Score, this);

    int IEventStageAwardsProgress.StageProgressScore
    {
        get => Score;
        set => Score = value;
    }

    int IEventStageAwardsProgress.StageProgressLastAwardScore
    {
        get => lastAwardScore;
        set => lastAwardScore = value;
    }

    int IEventStageAwardsProgress.StageProgressCurrentStage
    {
        get => CurrentStage;
        set => CurrentStage = value;
    }

    /// <summary>Adds points when the player has completed a quest of the expedition.</summary>
    bool IServerEventObserver<Expeditions.ENodeComplete>.Event(Expeditions.ENodeComplete data)
    {
        if (data.node is not ENodeQuest quest || !quest.owner.Equals(Expedition))
            return false;
        AddScore(Data.defaultQuestScore, isQuest: true, quest.AnalyticsCaption, (int)quest.fileId);
        return true;
    }

    /// <summary>Adds points when the player has cleared an obstacle of the expedition.</summary>
    bool IServerEventObserver<ExpeditionScenes.ObstacleCleared>.Event(ExpeditionScenes.ObstacleCleared data)
    {
        if (!Expedition.AllScenes.Contains(data.scene))
            return false;
        AddScore(Data.GetScore(data.obstacle), isQuest: false, data.obstacle.name, (int)data.obstacle.itemId);
        return true;
    }

    /// <summary>Adds points, and tells analytics which quest or obstacle has given them.</summary>
    void AddScore(int amount, bool isQuest, string source, int sourceId)
    {
        Score = WalletMath.Add(Score, amount);
        AnalyticsEvent.ExpeditionStagePointReward(Expedition.itemId, amount, Score, isQuest, source, sourceId, AnalyticsGuidJson).ServerTrack();
    }
}
