using Corvane.Modules;

namespace Corvane;

// Who has reached the first stage competes with others. The place is paid once the event is over.
public abstract partial class TLEEventPromoProgress
{
    /// <summary>Everybody competes with everybody.</summary>
    public const int PlayerTier = 0;

    public bool HasLeaderboard => !string.IsNullOrEmpty(Leaderboard);

    public bool IsActiveLeaderboard => !EndTime.Passed;

    /// <summary>The run of the event that the leaderboard belongs to.</summary>
    public string EventLeaderboard => Leaderboard?.Split('_')[0] ?? "";

    public bool NeedSummarize => !Reset && EndTime.Passed && HasLeaderboard;

    public override bool CanComplete => EndTime.Passed && !NeedSummarize;

    public override PromoCompleteMode Result => HasLeaderboard ? PromoCompleteMode.Completed : PromoCompleteMode.Canceled;

    public static TLEPlayerInfo GetPlayerInfo(Profile profile)
    {
        var status = Status.From(profile);
        return new() { nickname = status.nickname, level = Inventory.From(profile).level, avatarId = status.avatarId };
    }

    /// <summary>Shown for players of whom nothing is known.</summary>
    public static TLEPlayerInfo CreateFakeInfo() => new() { nickname = "Unknown Player", level = 10 };

    /// <summary>Others see something old of the player after these events.</summary>
    public static bool IsPlayerInfoInvalidate(IReadOnlyCollection<IServerEvent> events) =>
        events.HasEvent<Inventory.LevelUpEvent>() || events.HasEvent<Status.ChangeNicknameOrAvatarEvent>();

    public async Task AddScore(int amount, Promotions.CompleteMinigameResponse response)
    {
        EventAwardsUtils.AddScoreWithStage(this, amount, response, multiStage: false);
        if (ScoreWithIterations < (AwardData.FirstAward?.scorePeriod ?? 0) || !IsActiveLeaderboard)
            return;
        if (!HasLeaderboard)
            await Register();
        if (HasLeaderboard)
            await TLE.InstanceReadonly.SetScore(Leaderboard!, ScoreWithIterations);
    }

    /// <summary>Pays the place. While the service says nothing, the event waits and the client asks again.</summary>
    public async Task Summarize(Promotions.SummarizeEventResponse response)
    {
        if (Reset)
            return;
        var answer = await TLE.InstanceReadonly.GetPlayerRank(Leaderboard!);
        if (!answer.Given)
            return;
        Reset = true;
        if (answer.Value is not { rank: var rank })
            return;
        response.Rank = rank;
        if (Data.awardData.FindAward(rank) is not { } row)
            return;
        response.Awards = row.Awards;
        Inventory.Instance.Award(row.Awards, checkStorage: false,
            new TransactionInfo(TransactionSource.MiniGameRatingReward, (ItemId)PlayerTier, rank, AnalyticsGuidJson));
    }

    public override void Complete(PromoCompleteMode mode)
    {
        if (mode == PromoCompleteMode.Completed && !Reset)
            throw new AssertionException("First take the reward");
        base.Complete(mode);
    }

    public void ResetLeaderboard()
    {
        Leaderboard = null;
        Reset = true;
    }

    /// <summary>Others see a new name, level or picture. Nobody waits for that.</summary>
    public virtual Task OnAfterProfileSave(ServerProfile profile)
    {
        if (HasLeaderboard && profile.time < EndTime && IsPlayerInfoInvalidate(profile.Events))
            _ = Refresh(profile.GetExtender<TLERuntimeExtender>(), Leaderboard!, GetPlayerInfo(profile));
        return Task.CompletedTask;
    }

    public virtual Task OnFailedProfileSave() => Task.CompletedTask;

    /// <summary>Runs that older builds began don't know their name.</summary>
    internal void MigrateGuid() => guid = FinishTime.Passed ? "" : Data.NearestSchedule.ToGuid(Data.itemId);

    /// <summary>An event that is over ends without an award when its leaderboard is no more.</summary>
    protected override async Task<bool> OnNewSession()
    {
        if (!HasLeaderboard || IsActiveLeaderboard || await ExistLeaderboard(Leaderboard!))
            return false;
        ResetLeaderboard();
        return true;
    }

    /// <summary>Also true as long as the service says nothing.</summary>
    static async Task<bool> ExistLeaderboard(string id) =>
        await TLE.InstanceReadonly.GetEventInfoFromLeaderboard(id) is not { Given: true, Value: null };

    static async Task Refresh(TLERuntimeExtender service, string leaderboard, TLEPlayerInfo info)
    {
        try
        {
            await service.SetPlayerData(leaderboard, info);
        }
        catch (Exception exception)
        {
            Logger.Current.LogException(exception);
        }
    }

    async Task Register()
    {
        if (await TLE.InstanceReadonly.RegisterInLeaderboard(guid!, PlayerTier, GetPlayerInfo(Profile.current!)) is not { } properties)
            return;
        Leaderboard = properties.Id;
        var instance = properties.TLEInstanceProperties!;
        FinishTime = Timestamp.FromDateTime(instance.StartTime) + Duration.FromTimeSpan(instance.Duration);
    }
}
