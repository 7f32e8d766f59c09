using Corvane.Modules;

namespace Corvane.Tests;

public class SeasonTests
{
    static readonly SeasonPassData Walk = ContentFiles.Get<SeasonPassData>("lanternWalk");
    static readonly BlastEventData Sort = ContentFiles.Get<BlastEventData>("greatSort");
    static readonly SeasonPassAwardData.AwardPack[] Stages = Walk.awardsData.awards;
    static readonly ItemStack GoldenPass = ItemStack.SpecialItem(Walk.goldenPassItem, 1);

    GamePlayer _player = null!;

    SeasonPassProgress Season => _player.Server<SeasonPass>().progress!;

    int Points => _player.Inventory.Count(ItemStack.SpecialItem(Walk.pointsItem, 1));

    /// <summary>The season's daily quests of the current day, as the client sees them.</summary>
    QuestProgress[] Today => _player.Ask(() =>
    {
        var daily = SeasonPass.InstanceReadonly.progress!.dailyQuests;
        return daily.quests.Where(state => state.day == daily.day).Select(state => Quests.InstanceReadonly.GetProgress(state.id)!).ToArray();
    });

    [Fact]
    public async Task SeasonPointsCompleteStagesWhoseAwardsCanBeTakenOnce()
    {
        await Begin();
        Assert.Equal((0, 3, 4), (Season.lastCompletedStage, Season.dailyQuests.quests.Count, Season.activeLongTermQuests.Count));
        Assert.Equal("SeasonPass already started", (await _player.Refused(new SeasonPass.Start { item = Walk })).Message);
        Assert.Equal("Not enough points for award", (await _player.Refused(Take(1))).Message);
        Assert.Equal("Not enough points for award", (await _player.Refused(Take(-1))).Message);

        // Points that are given together can complete several stages.
        await GivePoints(Stages[1].points + Stages[2].points + 7);
        Assert.Equal((2, 7), (Season.lastCompletedStage, Points));
        int before = _player.Inventory.Count(Stages[2].award.award);
        await _player.Play(Take(2));
        Assert.Equal(before + Stages[2].award.award.amount, _player.Inventory.Count(Stages[2].award.award));
        Assert.Equal("Award already taken", (await _player.Refused(Take(2))).Message);
        Assert.Equal("Golden pass not exists", (await _player.Refused(Take(2, isGolden: true))).Message);

        // The purchased item unlocks the golden pass: its perks apply immediately, its other awards can be collected.
        await _player.Give(GoldenPass);
        Assert.Equal(1, _player.Server<Perks>().GetState(PerkType.StorageLimit)!.level);
        Assert.True(_player.Ask(() => SeasonPass.InstanceReadonly.progress!.IsPerkReceived(PerkType.StorageLimit)));
        Assert.Equal("Attempt to get perk manually", (await _player.Refused(Take(1, isGolden: true))).Message);
        Assert.Equal([(0, false), (0, true), (1, false), (2, true)], GetAvailable());
        foreach (int stage in (int[])[0, 2])
            await _player.Exchange(Take(stage, isGolden: true), price: [], [Stages[stage].goldenAward.award.award]);
        Assert.Equal([(0, false), (1, false)], GetAvailable());

        // After the last stage, further points accumulate.
        await GivePoints(2000);
        Assert.Equal(Stages.Length - 1, Season.lastCompletedStage);
        Assert.Equal(2, _player.Server<Perks>().GetState(PerkType.StorageLimit)!.level);
        Assert.Equal(2007 - Stages.Skip(3).Sum(stage => stage.points), Points);

        (int, bool)[] GetAvailable() =>
            _player.Ask(() => SeasonPass.InstanceReadonly.progress!.GetAvailableAwards().Select(award => (award.index, award.isGolden)).ToArray());
    }

    /// <summary>Players who have completed more than the free first stage can still buy the golden pass after the season's end, with its awards.</summary>
    /// <param name="stage">The index of the last stage that the player completes. 0 is the free first stage.</param>
    /// <param name="hasTicket">Whether the player already has the golden pass.</param>
    /// <param name="staysOpen">Whether the player can still buy the golden pass after the season's end.</param>
    [Theory]
    [InlineData(0, false, false)]
    [InlineData(3, false, true)]
    [InlineData(3, true, false)]
    public async Task SeasonEndGivesAllEarnedAwardsOnce(int stage, bool hasTicket, bool staysOpen)
    {
        await Begin();
        await GivePoints(Stages.Take(stage + 1).Sum(pack => pack.points));
        if (hasTicket)
            await _player.Give(GoldenPass);
        Assert.Equal("SeasonPass can't be finished", (await _player.Refused(new SeasonPass.CompleteProgress())).Message);
        Assert.Equal("Can't get final awards", (await _player.Refused(new SeasonPass.GetFinalAwards())).Message);

        _player.MoveTo(Season.endTime);
        var given = await _player.PlayForRewards(new SeasonPass.CompleteProgress { getAwards = true });
        Assert.Equal(
            Stages.Take(stage + 1)
                .SelectMany(pack => pack.award.award.AsEnumerable()
                    .Concat(hasTicket && !pack.goldenAward.isPerk ? pack.goldenAward.award.award.AsEnumerable() : []))
                .Sum(award => award.amount),
            given.Sum(award => award.amount));
        Assert.Equal(staysOpen, _player.Server<SeasonPass>().IsActive);
        if (staysOpen)
        {
            await _player.Give(GoldenPass);
            given = await _player.PlayForRewards(new SeasonPass.GetFinalAwards());
            Assert.Equal(
                Stages.Take(stage + 1).Where(pack => !pack.goldenAward.isPerk).Sum(pack => pack.goldenAward.award.award.amount),
                given.Sum(award => award.amount));
        }

        Assert.False(_player.Server<SeasonPass>().IsActive);
        Assert.Empty(_player.Server<Perks>().active);
        Assert.Equal((0, 0), (_player.Inventory.Count(GoldenPass), Points));
        Assert.DoesNotContain(_player.Server<Quests>().progress.Values, quest => quest.data is SeasonPassDailyQuestData or LongTermQuestData);

        // In the next season, only the free stage is complete at first.
        await Start();
        Assert.Equal(0, Season.lastCompletedStage);
    }

    [Fact]
    public async Task EachDayBringsThreeNewSeasonQuests()
    {
        await Begin();
        var asked = new HashSet<ItemId>();
        for (int day = 0; day < 28; day++)
        {
            if (day > 0)
                await _player.Play(new SeasonPass.UpdateDailyQuests());
            Assert.Equal(3, Today.Length);
            Assert.All(Today, quest => Assert.InRange(quest.GetTargetValue(), 1, 60));
            Assert.True(Today.Select(quest => quest.data.elements[0]).OfType<GenericTriggerStep>()
                .Count(step => step.trigger is Quests.QuestTrigger.OrderCompleted or Quests.QuestTrigger.BureauOrderCompleted) < 2);
            asked.UnionWith(Today.Select(quest => quest.data.itemId));
            // At midnight UTC, it is still the same day in the time zone UTC+13, so the server must refuse new quests.
            Assert.NotNull(await _player.TrySend(new SeasonPass.UpdateDailyQuests { timezone = Duration.Hours(14) - Duration.Hours(1) }));
            _player.Wait(Duration.Days(1));
        }
        Assert.Equal(Walk.dailyQuestsGeneratorData.dailyQuests.Length, asked.Count);
    }

    /// <summary>One daily quest is about a running event. It must disappear at the event's end, even if the event's progress is still stored.</summary>
    [Fact]
    public async Task OneDailyQuestIsAboutARunningEvent()
    {
        var end = await BeginWithEvent();
        await _player.Play(new SeasonPass.UpdateDailyQuests());
        Assert.Single(Today.OfType<MinigameQuestProgress>());

        _player.MoveTo(end);
        await _player.Play(new SeasonPass.UpdateDailyQuests());
        Assert.True(_player.Server<Promotions>().progress.ContainsKey(Sort));
        Assert.Equal((3, 0), (Today.Length, Today.OfType<MinigameQuestProgress>().Count()));
    }

    /// <summary>Unfinished quests disappear with their event. If it ended during the player's day, the day's points would be lost.</summary>
    /// <param name="timezone">The player's time zone, in hours from UTC.</param>
    /// <param name="hoursLeft">The time from the player's midnight, when the quests are chosen, to the end of the event.</param>
    /// <param name="isAsked">Whether a quest may be about the event.</param>
    [Theory]
    [InlineData(3, 27, true)]
    [InlineData(3, 3, false)]
    [InlineData(0, 24, true)]
    [InlineData(-5, 43, true)]
    [InlineData(-5, 19, false)]
    public async Task DailyQuestIsOnlyAboutAnEventThatLastsAllDay(int timezone, int hoursLeft, bool isAsked)
    {
        var end = await BeginWithEvent();
        _player.MoveTo(end - Duration.Hours(hoursLeft));
        await _player.Play(new SeasonPass.UpdateDailyQuests { timezone = Duration.Hours(timezone) });
        Assert.Equal((3, isAsked ? 1 : 0), (Today.Length, Today.OfType<MinigameQuestProgress>().Count()));
    }

    /// <summary>Only won games count. The points of a finished quest can still be collected after the event.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task QuestAboutAnEventCountsVictoriesAndIsRemovedAtTheEndOnlyIfUnfinished(bool isFinished)
    {
        var end = await BeginWithEvent();
        await _player.Play(new SeasonPass.UpdateDailyQuests());
        var task = Today.OfType<MinigameQuestProgress>().Single();
        int wins = (int)task.GetTargetValue() - (isFinished ? 0 : 1);
        for (int game = 0; game <= wins; game++)
        {
            await _player.Play(new Promotions.StartMinigame { data = Sort });
            if (game > 0)
                await _player.Play(new Cheat.CompleteEventBlastLevel { data = Sort });
            await _player.RunOnServer(new Promotions.BlastEventCompleteMinigame { data = Sort });
        }
        Assert.Equal(wins, Find(task).GetProgress());

        _player.MoveTo(end);
        await _player.RunOnServer(new Promotions.CompletePromo { data = Sort });
        Assert.Equal(isFinished, _player.Server<Quests>().progress.ContainsKey(task.questId));
        await _player.Exchange(new SeasonPass.FinishReadyQuests(), price: [], isFinished ? task.data.awards : []);
    }

    /// <summary>The golden pass is offered in two ways: alone, and in a pack with other items. Players who have it must get neither offer.</summary>
    [Fact]
    public async Task OwnersOfTheGoldenPassAreOfferedNoOther()
    {
        await Begin();
        await PromotionTests.Start(_player, Walk.simpleOffer!);
        Assert.False(_player.Ask(() => Promotions.InstanceReadonly.progress[Walk.simpleOffer!]!.Hidden));
        Assert.False(await IsKeptBack());
        await _player.Give(GoldenPass);
        Assert.True(_player.Ask(() => Promotions.InstanceReadonly.progress[Walk.simpleOffer!]!.Hidden));
        Assert.True(await IsKeptBack());

        _player.MoveTo(Season.endTime);
        // The running offer ends together with the season.
        await _player.RunOnServer(new SeasonPass.CompleteProgress { getAwards = true });
        await Start();
        Assert.False(await IsKeptBack());

        // Returns whether the server's reasons for refusing the starter pack include the golden pass ("HaveItem"). The server always refuses the
        // pack here, because the player has never paid.
        async Task<bool> IsKeptBack() =>
            (await _player.Refused(new Promotions.StartPromo { data = Walk.starterPack })).Message.Contains("HaveItem", StringComparison.Ordinal);
    }

    /// <summary>A player may buy the golden pass a second time because the store is slow to confirm the first purchase.</summary>
    [Fact]
    public async Task SecondGoldenPassCountsForTheNextSeason()
    {
        await Begin();
        await _player.Give(GoldenPass);
        await _player.Give(GoldenPass);
        for (int season = 0; season < 2; season++)
        {
            Assert.Equal(2 - season, _player.Inventory.Count(GoldenPass));
            _player.MoveTo(Season.endTime);
            await _player.RunOnServer(new SeasonPass.CompleteProgress { getAwards = true });
            await Start();
        }
        Assert.False(_player.Ask(() => SeasonPass.InstanceReadonly.progress!.HasGoldenPass));
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(2, true)]
    public async Task PackWithAGoldenPassIsNotOfferedInTheLastDaysOfASeason(int daysLeft, bool isTooLate)
    {
        await Begin();
        _player.MoveTo(Season.endTime - Duration.Days(daysLeft));
        // The server refuses the starter pack anyway, because the player has never paid, but its error lists all reasons. "Date" means that the
        // season ends too soon.
        Assert.Equal(isTooLate,
            (await _player.Refused(new Promotions.StartPromo { data = Walk.starterPack })).Message.Contains("Date", StringComparison.Ordinal));
    }

    [Fact]
    public async Task FinishedDailyQuestCanBeCompletedTheNextDay()
    {
        await Begin();
        var (done, left) = (Today[0], Today[1]);
        await Do(done);
        await Do(done, times: 1); // Progress beyond the target doesn't count.
        Assert.Equal(done.GetTargetValue(), Find(done).GetProgress());

        _player.Wait(Duration.Days(1));
        await _player.Play(new SeasonPass.UpdateDailyQuests());
        // Yesterday's unfinished quest must not progress. Its action is reported only once, so that it doesn't complete one of today's quests.
        await Do(left, times: 1);
        Assert.Equal(0, Find(left).GetProgress());

        int points = Points;
        await _player.Play(new SeasonPass.FinishReadyQuests());
        Assert.Equal(points + 10, Points);
        Assert.Equal(3, Season.dailyQuests.quests.Count);
        Assert.Equal(7, _player.Server<Quests>().progress.Values.Count(quest => quest.data is SeasonPassDailyQuestData or LongTermQuestData));

        _player.Wait(Duration.Days(6));
        await _player.Play(new SeasonPass.UpdateLongTermQuests());
        Assert.Equal((2, 8), (Season.activeLongTermPacks, Season.activeLongTermQuests.Count));
        // The table of targets leaves out some player levels. The targets calculated for these levels must be whole numbers, too.
        Assert.All(_player.Server<Quests>().progress.Values.Where(quest => quest.data is LongTermQuestData), quest =>
            Assert.Equal(0, quest.GetTargetValue() % 1));
    }

    /// <summary>The next new quest gets the id of the completed one, and the season must leave it alone.</summary>
    [Fact]
    public async Task CompletedLongTermQuestGivesItsPointsAndItsIdToTheNextQuest()
    {
        await Begin();
        var (done, next) = (ContentFiles.Get<LongTermQuestData>("walkBread"), GameData.All<StoryQuestData>().Single(quest => quest.name == "firstLoaves"));
        var id = _player.Server<Quests>().Find(done)!.questId;
        await _player.Give(ItemStack.Item(GlobalConfigs.Instance.items.bread, 20));
        // The points complete the second stage, which uses them up.
        await _player.Exchange(
            new SeasonPass.FinishReadyQuests(), price: [ItemStack.SpecialItem(Walk.pointsItem, Stages[1].points)], done.awards);
        Assert.Equal(1, Season.lastCompletedStage);
        Assert.Equal([done], Season.completedLongTermQuests);

        await _player.Play(new Quests.StartQuest { quest = next });
        Assert.Equal(id, _player.Server<Quests>().Find(next)!.questId);
        Assert.DoesNotContain(id, Season.activeLongTermQuests);
    }

    /// <summary>One of today's quests is missing, because its event has ended. Yesterday's quests must be removed nevertheless.</summary>
    [Fact]
    public async Task UnfinishedQuestsOfYesterdayAreRemoved()
    {
        await Begin();
        _player.Wait(Duration.Days(1));
        await _player.Play(new SeasonPass.UpdateDailyQuests());
        await _player.Play(new DropTasks { indices = [5, 1, 0] });
        Assert.True(_player.Ask(() => SeasonPass.InstanceReadonly.progress!.CanCompleteAnyQuest));
        await _player.Play(new SeasonPass.FinishReadyQuests());
        Assert.Equal((2, false), (Today.Length, _player.Ask(() => SeasonPass.InstanceReadonly.progress!.CanCompleteAnyQuest)));
    }

    /// <summary>An update of the game has replaced the task of a quest that was finished yesterday, so its progress is gone.</summary>
    [Fact]
    public async Task FinishedQuestWithANewTaskIsRemoved()
    {
        await Begin();
        var done = Today.First(quest => quest.data.elements[0] is CollectRecipeStep);
        await Do(done);
        _player.Wait(Duration.Days(1));
        await _player.Play(new SeasonPass.UpdateDailyQuests());
        await _player.Play(new ForgetProgress { id = done.questId });
        await _player.Play(new SeasonPass.FinishReadyQuests());
        Assert.Equal((3, 0), (Season.dailyQuests.quests.Count, Points));
    }

    /// <summary>A new quest can get the id of a quest of the finished season. The season must then neither complete nor remove the new quest.</summary>
    [Fact]
    public async Task FinishedSeasonLeavesOtherQuestsAlone()
    {
        await Begin();
        await GivePoints(200);
        _player.MoveTo(Season.endTime);
        await _player.Play(new SeasonPass.CompleteProgress { getAwards = true });
        Assert.True(_player.Server<SeasonPass>().CanReceiveFinalAwards);

        var other = ContentFiles.Get<LongTermQuestData>("walkShips");
        await _player.Play(new TestRequests.StartQuest { quest = other });
        Assert.Contains(_player.Server<Quests>().Find(other)!.questId, Season.activeLongTermQuests);
        await _player.Play(new SeasonPass.FinishReadyQuests());
        Assert.NotNull(_player.Server<Quests>().Find(other));
    }

    [Fact]
    public async Task SeasonAwardThatThePlayerOwnsIsReplacedByDiamonds()
    {
        await Begin();
        await GivePoints(2000);
        int last = Stages.Length - 1;
        await _player.Give(Stages[last].award.award);
        int cash = _player.Inventory.cash;

        await _player.Play(Take(last));

        Assert.Equal(cash + Stages[last].award.cashCompensation, _player.Inventory.cash);
        Assert.Equal([(last, false)], Season.compensatedAwards);
        Assert.Equal(1, _player.Inventory.Count(Stages[last].award.award));
    }

    /// <summary>Ships bring bricks, but the player's level is too low for the port.</summary>
    [Fact]
    public async Task SeasonAwardThatThePlayerCannotUseYetIsReplacedByDiamonds()
    {
        await Begin();
        await GivePoints(2000);
        int bricks = Array.FindIndex(Stages, stage => stage.award.award.item?.name == "brick");
        await _player.Play(new TestRequests.SetLevel { level = 1 });
        await _player.Exchange(Take(bricks), price: [], [ItemStack.Cash(Stages[bricks].award.cashCompensation)]);
    }

    /// <summary>The golden side gives four perks, and later raises each to its second level.</summary>
    /// <param name="stages">The number of stages that the player completes.</param>
    /// <param name="level">The level that all four perks have then.</param>
    [Theory]
    [InlineData(8, 1), InlineData(20, 2)]
    public async Task PerksImproveBarnFieldsEnergyAndBuildingTimes(int stages, int level)
    {
        await Begin();
        await _player.Give(GoldenPass);
        var (barn, energy) = _player.Ask(GetLimits);
        await GivePoints(Stages[..stages].Sum(stage => stage.points));
        var (largerBarn, moreEnergy) = _player.Ask(GetLimits);
        var (field, house) = _player.Ask(() =>
        {
            var wheat = ItemsMap.Instance.GetRecipe(GlobalConfigs.Instance.items.wheat.itemId)!;
            var building = PlayerCity.InstanceReadonly.slots.Values.First(slot => slot.BaseBuildDuration >= Duration.Hours(1));
            return (Perks.ApplyProductionPerk(wheat, Duration.Seconds(100)).value, building.GetBuildDuration().value * 100 / building.BaseBuildDuration.value);
        });
        // The energy rises by a number, and everything else changes by a percentage.
        Assert.Equal(
            new[] { "roomyBarn", "freshHead", "warmSoil", "manyHands" }.Select(perk => ContentFiles.Get<PerkData>(perk).levels[level - 1]),
            [largerBarn * 100 / barn - 100, moreEnergy - energy, field - 100, house - 100]);

        static (int barn, int energy) GetLimits() =>
            (Inventory.InstanceReadonly.storageLimit, Inventory.InstanceReadonly.currency[CurrencyType.BlastEnergy].GetLimit());
    }

    /// <summary>Ships bring bricks earlier than planes do. The season must offer its award of bricks as soon as ships bring them.</summary>
    [Fact]
    public async Task BrickAwardIsAvailableOnceShipsBringBricks()
    {
        await Begin();
        int bricks = Array.FindIndex(Stages, stage => stage.award.award.item?.name == "brick");
        Assert.True(_player.Ask(() => SeasonPass.InstanceReadonly.progress!.IsAwardAvailable(bricks, isGolden: false)));
    }

    static SeasonPass.GetAward Take(int stage, bool isGolden = false) => new() { index = stage, isGolden = isGolden };

    [Fact]
    public async Task SeasonQuestsCannotBeCompletedIndividually()
    {
        await Begin();
        foreach (var id in _player.Server<Quests>().progress.Keys.ToArray())
            Assert.Equal(
                "Players can't complete quests of the season, because the season does so",
                (await _player.Refused(new Quests.CompleteQuest { questId = id })).Message);
    }

    /// <summary>Quest ids are reused, so the ids of deleted season quests may belong to other quests.</summary>
    [Fact]
    public async Task DeletedSeasonQuestsLeaveOtherQuestsAlone()
    {
        await Begin();
        byte[] stored = StoredProfile.Edit(_player.Stored, quests =>
        {
            foreach (var quest in quests["progress"].AsBsonDocument.Values)
                quest["dataId"] = 12345;
        }, nameof(Quests));
        _player = await GamePlayer.Create(stored);
        Assert.Empty(_player.Server<Quests>().progress);

        foreach (string name in new[] { "firstLoaves", "neighbourOrders", "lilyMovesIn", "peopleForHarbour" })
            await _player.Play(new Quests.StartQuest { quest = GameData.All<QuestBaseData>().Single(quest => quest.assetName == name) });
        for (int i = 0; i < 8; i++)
            await _player.Play(new TestRequests.ReportAction { trigger = Quests.QuestTrigger.OrderCompleted });
        Assert.True(_player.Ask(() => Quests.InstanceReadonly.CanComplete((QuestId)2)));
        await _player.Play(new SeasonPass.FinishReadyQuests());
        Assert.Equal(4, _player.Server<Quests>().progress.Count);
    }

    /// <summary>Starts a season, and then the sorting event in its first second.</summary>
    /// <returns>The end of the event.</returns>
    async Task<Timestamp> BeginWithEvent()
    {
        await Begin();
        var run = _player.Ask(() => Sort.NearestSchedule);
        _player.MoveTo(run.startTime);
        await PromotionTests.Start(_player, Sort);
        return run.EndTime;
    }

    async Task Begin()
    {
        _player = await GamePlayer.Create();
        await _player.Play(new TestRequests.BuildFullTown { level = 20, storage = 500 });
        Assert.Equal("SeasonPass is not active", (await _player.Refused(Take(0))).Message);
        _player.MoveTo(_player.Ask(() => Walk.NearestSchedule.EndTime));
        await Start();
    }

    Task Start() => _player.Play(new SeasonPass.Start { item = Walk });

    Task GivePoints(int count) => _player.Give(ItemStack.SpecialItem(Walk.pointsItem, count));

    QuestProgress Find(QuestProgress quest) => _player.Server<Quests>().GetProgress(quest.questId)!;

    /// <summary>Reports the action that a quest asks for. By default, it is reported as often as the quest needs.</summary>
    async Task Do(QuestProgress quest, int? times = null)
    {
        var step = quest.data.elements[0];
        for (int i = times ?? (int)quest.GetTargetValue(); i > 0; i--)
            await _player.Play(step is CollectRecipeStep collect
                ? new TestRequests.ReportAction { collected = collect.GetItems(quest.GetStep(step)) }
                : new TestRequests.ReportAction { trigger = ((GenericTriggerStep)step).trigger });
    }

    sealed class DropTasks : Module<SeasonPass>.Request
    {
        public int[] indices = [];

        protected override void Process(SeasonPass season)
        {
            foreach (int index in indices)
                season.progress!.dailyQuests.quests.RemoveAt(index);
        }
    }

    sealed class ForgetProgress : Module<Quests>.Request
    {
        public QuestId id;

        protected override void Process(Quests quests) => quests.GetProgress(id)!.steps.Clear();
    }
}
