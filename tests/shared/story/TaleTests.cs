using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks tales, mostly with the small one <see cref="TestTales.Fair"/>.</summary>
/// <remarks>Its actions cost films and give photos. With 2, 5 and 14 photos, the player receives one album after another. Albums are chests.</remarks>
public class TaleTests
{
    // The actions of the tale. Those without a deadline give as many photos as they cost films.
    const int First = 1; // Costs 2 films.
    const int Question = 2; // Costs 3 films, and also gives a diamond. The answer yes costs 5 coins, and gives 4 more photos and 2 more diamonds.
    const int Timed = 3; // Has a deadline, costs other goods and gives 5 photos. Available together with the question.
    const int Last = 4; // Costs 1 film, and ends the tale.
    const int LastChance = 5; // Has a deadline and gives 4 photos. Only players who would miss the last album get it, before the last action.

    static readonly TaleData Fair = TestTales.Fair;
    static readonly ItemStack Film = ItemStack.SpecialItem(Fair.costItem!, 1), Photo = ItemStack.SpecialItem(Fair.rewardItem!, 1);

    GamePlayer _player = null!;

    TaleProgress Progress => _player.Server<Tales>().progress!;

    int Photos => _player.Inventory.Count(Photo);

    string Albums => string.Join(' ', _player.Inventory.pendingChests.Select(pending => pending.chest!.name));

    [Fact]
    public async Task TaleStartsOnlyOnceAndAfterItsRequirements()
    {
        _player = await GamePlayer.Create();
        // The first tale requires level 5, and the other one requires that the first is completed.
        await AssertRefused(new Tales.StartTale { id = Fair }, "has requirements");
        await AssertRefused(new Tales.StartTale { id = TestTales.Rush }, "has requirements");
        await Start();
        await AssertRefused(new Tales.StartTale { id = Fair }, "already started");
    }

    [Fact]
    public async Task NextActionWaitsUntilThePlayerHasReceivedThePhotos()
    {
        await Start();
        await AssertRefused(Complete(Question), "action 2 not active");
        await _player.Play(Complete(First));
        Assert.Equal((0, 0), (_player.Inventory.Count(Film), Photos));
        await AssertRefused(Complete(Question), "action 2 not active");

        await ReceivePhotos(from: [First]);
        Assert.Equal((2, "testAlbum"), (Photos, Albums));
        await _player.Give(Film.WithAmount(3));
        await _player.Play(Complete(Question));
    }

    [Fact]
    public async Task AnswerYesHasItsOwnPriceAndRewards()
    {
        await Start();
        await _player.Play(Complete(First, answer: true)); // This action asks no question, so the answer is ignored.
        await ReceivePhotos(from: [First]);
        Assert.Equal(2, Photos);

        await _player.Give(Film.WithAmount(3));
        var (cash, money) = (_player.Inventory.cash, _player.Inventory.money);
        await _player.Play(Complete(Question, answer: true));
        Assert.Equal((cash + 1 + 2, money - 5), (_player.Inventory.cash, _player.Inventory.money));
        await ReceivePhotos(from: [Question]);
        Assert.Equal(2 + 3 + 4, Photos);
    }

    [Fact]
    public async Task TimedActionMustBeAcceptedBeforeItIsCompleted()
    {
        await StartAndCompleteFirst();
        await _player.Give(GetProgress(Timed).cost!);
        await AssertRefused(Complete(Timed), "action 3 is not started");
        await _player.Play(Accept(Timed));
        await _player.Play(Complete(Timed));
        await ReceivePhotos(from: [Timed]);
        Assert.Equal(2 + 5, Photos);
    }

    [Fact]
    public async Task LastActionEndsTheTaleAndRemovesThePhotos()
    {
        await StartAndCompleteFirst();
        await _player.Play(Complete(Question, answer: true));
        await _player.Play(Accept(Timed));
        await _player.Give(GetProgress(Timed).cost!);
        await _player.Play(Complete(Timed));
        await ReceivePhotos(from: [Question, Timed]);
        Assert.Equal((14, "testAlbum testBigAlbum testLastAlbum"), (Photos, Albums));
        Assert.Null(Progress.LastChanceActionProgress); // The player doesn't need it.

        await _player.Play(Complete(Last));
        Assert.Equal((0, TaleState.Completed), (Photos, _player.Ask(() => Tales.InstanceReadonly.GetState(Fair))));
        await AssertRefused(new Tales.UpdateActions(), "No active tale");
        await AssertRefused(new Tales.StartTale { id = Fair }, "already started");
    }

    /// <summary>If the extra time expires, too, the tale continues without the photos of the timed action.</summary>
    [Fact]
    public async Task TimedActionGetsExtraTimeOnceWhenThePlayerReturns()
    {
        await StartAndCompleteFirst();
        await _player.Play(Complete(Question));
        await _player.Play(Accept(Timed));
        await _player.Give(GetProgress(Timed).cost!);

        // The player returns only a day after the deadline, and gets the full extra time nevertheless.
        TestServices.Use(new TestAccounts().Service);
        _player.MoveTo(GetProgress(Timed).finishTime + Duration.Days(1));
        await _player.LogIn(new Status.AuthRequest { auth = Status.AuthData.Device("phone") });
        await _player.Play(new Tales.StartExtraTime());
        var end = GetProgress(Timed).finishTime;
        Assert.Equal(_player.Ask(() => Timestamp.Now) + Fair.extraTime, end);
        Assert.True(CanComplete(Timed));

        _player.MoveTo(end);
        await _player.Play(new Tales.StartExtraTime()); // This has no effect the second time.
        Assert.False(CanComplete(Timed));
        await ReceivePhotos(from: [Question], expired: [Timed]);
        Assert.True(CanComplete(Last));
    }

    [Fact]
    public async Task LastChanceIsRepeatedUntilThereAreEnoughPhotosForTheLastAlbum()
    {
        await ReachLastChance();
        // The player has 5 photos, and gets another one at the end. For 14, the last chance must bring 4 photos twice.
        Assert.Equal(5, Photos);
        await CompleteLastChance();
        await ReceivePhotos(from: [LastChance]);
        Assert.False(Progress.LastChanceActionProgress!.Completed);
        await CompleteLastChance();
        await ReceivePhotos(from: [LastChance]);
        Assert.True(Progress.LastChanceActionProgress!.Completed);

        await _player.Play(Complete(Last));
        Assert.Equal("testAlbum testBigAlbum testLastAlbum", Albums);
    }

    [Fact]
    public async Task RepeatedLastChanceKeepsItsDeadlineAndExtraTime()
    {
        await ReachLastChance();
        var deadline = _player.Ask(() => Timestamp.Now) + Fair.LastChanceAction!.duration;
        Assert.Equal(deadline, Progress.LastChanceActionProgress!.finishTime);

        _player.MoveTo(deadline);
        await _player.Play(new Tales.StartExtraTime());
        await CompleteLastChance();
        await ReceivePhotos(from: [LastChance]);
        Assert.Equal(deadline + Fair.extraTime, Progress.LastChanceActionProgress!.finishTime);
    }

    /// <summary>The tale needs six films, and the player has two. An order gives one film per 50 experience, at least one, at most the missing ones.</summary>
    /// <param name="experience">The experience that the order gives.</param>
    /// <param name="film">The number of films that the player has received before the order, in addition to the first two.</param>
    /// <param name="brought">The number of films that the order gives.</param>
    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(125, 0, 2), InlineData(175, 0, 4)] // Halves are rounded to the even number.
    [InlineData(1000, 0, 4), InlineData(1000, 3, 1), InlineData(1000, 4, 0)]
    public async Task OrdersGiveOnlyAsManyItemsAsTheTaleStillNeeds(int experience, int film, int brought)
    {
        await Start();
        await _player.Give(Film.WithAmount(film));
        var order = new Order { award = [ItemStack.Money(10), ItemStack.Experience(experience)] };
        Assert.False(_player.Ask(() => Tales.InstanceReadonly.GetReward(order)).exists);

        // Orders give films only after this tutorial.
        await _player.Play(new Modules.Tutorial.Start { id = TutorialId.TalesOpenTutorial });
        await _player.Play(new Modules.Tutorial.Complete { id = TutorialId.TalesOpenTutorial });
        Assert.Equal(brought, _player.Ask(() => Tales.InstanceReadonly.GetReward(order)).amount);

        // The player also receives the films when completing an order.
        var next = _player.Server<Orderboard>().orders[0]!;
        await _player.Give(next.required);
        var films = _player.Ask(() => Tales.InstanceReadonly.GetReward(next));
        await _player.Exchange(new Orderboard.CollectOrderRequest { orderId = 0 }, next.required, [.. next.award, films]);
    }

    /// <summary>This tale begins with three timed actions, but only two can run at once. Action 4 follows the third one.</summary>
    [Fact]
    public void TimedActionsBeyondTheMaximumAreSkipped()
    {
        using var player = new TestPlayer(level: 5);
        var tale = player.Module<Tales>().progress = new() { id = TestTales.Rush };
        foreach (var action in tale.id.Actions.Where(action => action.IsRoot))
            tale.AddAction(action, completed: false);

        Assert.Equal("1 2 3+ 4", Describe(tale));
        Assert.Equal(0, tale.CurrentRewardAmount); // The skipped action gives no photos.
        // The two actions ask for different goods.
        Assert.Equal(2, tale.ActiveTimepressActions.Select(action => action.cost![0].itemId).Distinct().Count());
    }

    /// <summary>The tale's configuration has changed since the profile was stored. Texts list ids of actions: + means completed, - means expired.</summary>
    /// <param name="before">The actions in the stored profile.</param>
    /// <param name="after">The actions after the profile has been checked.</param>
    /// <param name="photos">How many photos the player has afterwards. Photos are the tale's reward items.</param>
    [Theory]
    [InlineData("1+ 2 9", "1+ 2 3", 0)] // Action 9 no longer exists, and action 3 is new.
    [InlineData("2", "1", 0)] // Action 2 now needs action 1.
    [InlineData("2+", "2+ 1+ 3", 2)] // The player has passed action 1, which is new, and receives its photos.
    [InlineData("1+ 2+ 3-", "1+ 2+ 3- 4", 0)] // Action 4 is new. It can also follow an expired action.
    [InlineData("1+ 2 3+ 4+", "1+ 2 3+ 4+", 0)] // Action 4 now also needs action 2, but stays completed.
    [InlineData("1+ 2+ 4+", "", 0)] // Nothing is left to do, so the tale ends.
    public void RunningTaleContinuesAfterChangesOfItsActions(string before, string after, int photos)
    {
        using var player = new TestPlayer(level: 5);
        var tales = player.Module<Tales>();
        var tale = tales.progress = new() { id = Fair };
        foreach (string record in before.Split(' '))
        {
            var id = (FileId)(record[0] - '0');
            var flags = record[1..] switch
            {
                "+" => TaleActionProgress.Flags.CompletedAndRewarded,
                "-" => TaleActionProgress.Flags.Expired,
                _ => TaleActionProgress.Flags.None
            };
            tale.actions[id] = new() { actionData = (Fair[id] as TaleActionData)!, flags = flags };
        }
        Assert.Equal(before != after, tales.NeedValidate);

        tales.Validate(reconnecting: false);

        Assert.Equal((after, photos), (Describe(tales.progress), player.Module<Inventory>().Count(Photo)));
        Assert.False(tales.NeedValidate);
    }

    /// <summary>The first build stored only a list of completed actions. It had no timed actions, and gave rewards only at the end of a tale.</summary>
    [Fact]
    public async Task TaleFromTheFirstBuildContinues()
    {
        await Start();
        int cash = _player.Inventory.cash;
        byte[] old = StoredProfile.Edit(_player.Stored, tales =>
        {
            tales.Remove("v");
            // The list contains action 1: its id in the upper half of the number, and that of the tale in the lower half.
            tales["progress"] = new BsonDocument { ["id"] = (int)Fair.itemId, ["completed"] = new BsonArray { (1L << 32) | (uint)Fair.itemId } };
        }, nameof(Tales));

        _player = await GamePlayer.Create(old);

        Assert.Equal("1+ 2 3+", Describe(Progress));
        // The player receives the photos of action 1 now, and with them the first album, which contains a diamond.
        Assert.Equal((2, cash + 1), (Photos, _player.Inventory.cash));
    }

    /// <summary>If the completed tale stayed, it would run for ever, and no other tale could start.</summary>
    [Fact]
    public async Task RunningTaleThatIsAlreadyCompletedIsRemoved()
    {
        await Start();
        _player = await GamePlayer.Create(StoredProfile.Edit(_player.Stored, tales => tales["completed"] = new BsonArray { (int)Fair.itemId }, nameof(Tales)));
        Assert.Null(_player.Server<Tales>().progress);
    }

    [Theory]
    [InlineData("", "Не задан айтем цены", "Не задан айтем награды", "Не задана награда")]
    [InlineData("""
        "costItem": "film", "rewardItem": "film",
        "rewards": { "columns": "amount reward", "rows": [[10, "album"], [10, "album"], [10, "album"]] },
        "elements": [
          { "class": "LastChanceTaleAction", "fileId": 1, "description": "a", "icon": "a" },
          { "class": "LastChanceTaleAction", "fileId": 2, "description": "a" }
        ]
        """, "No icon (шаг 2)", "Прогресс наград должен возрастать", "Добавлено больше одного задания типа LastChanceTaleActionData")]
    [InlineData("""
        "costItem": "film", "rewardItem": "film", "rewards": [{ "amount": 1, "reward": "album" }],
        "elements": [
          { "class": "TaleEntity", "fileId": 1, "view": "cow", "spawnType": "ActionActive", "destroyType": "TaleComplete" },
          { "class": "TaleEntity", "fileId": 2, "view": "cow" },
          { "class": "TaleAnimate", "fileId": 3, "entityType": "TaleEntity", "taleEntity": 2 }]
        """, "No spawn action (шаг 1)", "No destroy action (шаг 2)", "No animations (шаг 3)")]
    public void ValidationReportsWhatATaleLacks(string fields, params string[] mistakes)
    {
        var set = TestTales.Read($$"""{ "SpecialItem": { "film": {} }, "FixedChest": { "album": {} }, "Tale": { "tale": { "enabled": true, {{fields}} } } }""");
        var report = Assert.Single(Validation.Check(set.Items.OfType<TaleData>(), Validation.Flags.DefaultError));
        Assert.Equal(mistakes, report.Messages.Select(message => message.Split("</color></b> ")[1].Replace("<b>", "").Replace("</b>", "")));
    }

    static TaleActionData Action(int id) => (TaleActionData)Fair[(FileId)id]!;

    static Tales.CompleteTaleAction Complete(int id, bool answer = false) => new() { action = Action(id), choiceResult = answer };

    static Tales.StartTimepressAction Accept(int id) => new() { action = (TimepressTaleActionData)Action(id) };

    static string Describe(TaleProgress? tale) =>
        string.Join(' ', tale?.actions.Select(pair => $"{(int)pair.Key}{(pair.Value.Expired ? "-" : pair.Value.Completed ? "+" : "")}") ?? []);

    TaleActionProgress GetProgress(int id) => Progress.actions[(FileId)id]!;

    bool CanComplete(int id) => _player.Ask(() => Tales.InstanceReadonly.CanCompleteAction(Action(id), checkRewarded: true));

    /// <summary>Starts the tale, which gives the player 2 films: enough for the first action.</summary>
    async Task Start()
    {
        _player ??= await GamePlayer.Create();
        await _player.Play(new TestRequests.SetLevel { level = 5 });
        await _player.Play(new Tales.StartTale { id = Fair });
        Assert.Equal(2, _player.Inventory.Count(Film));
    }

    /// <summary>Starts the tale, completes its first action, and gives the player the films for <see cref="Question"/> and <see cref="Last"/>.</summary>
    async Task StartAndCompleteFirst()
    {
        await Start();
        await _player.Play(Complete(First));
        await ReceivePhotos(from: [First]);
        await _player.Give(Film.WithAmount(3 + 1));
    }

    /// <summary>Plays the tale until only its last action is left. The player misses the timed action, and so gets and accepts the last chance.</summary>
    async Task ReachLastChance()
    {
        await StartAndCompleteFirst();
        await _player.Play(Complete(Question));
        await _player.Play(Accept(Timed));
        _player.MoveTo(GetProgress(Timed).finishTime);
        await ReceivePhotos(from: [Question], expired: [Timed]);
        await _player.Play(Accept(LastChance));
    }

    async Task CompleteLastChance()
    {
        await _player.Give(GetProgress(LastChance).cost!);
        await _player.Play(Complete(LastChance));
    }

    /// <summary>Gives the player the photos of completed actions and the albums for them, as when the tale's screen opens.</summary>
    /// <param name="from">The actions that must give photos now.</param>
    /// <param name="expired">The timed actions that must expire now.</param>
    async Task ReceivePhotos(int[] from, params int[] expired)
    {
        var request = new Tales.UpdateActions { expireActions = true };
        await _player.Play(request);
        Assert.Equal(from.Select(Action), request.GetResult().rewardedActions);
        Assert.Equal(expired.Select(Action), request.GetResult().expiredActions);
        Assert.False(_player.Ask(() => Tales.InstanceReadonly.CanClaimAnyReward));
    }

    /// <summary>Checks that the server refuses a request, with an error message that ends with the given words.</summary>
    async Task AssertRefused(RequestBase request, string reason) => Assert.EndsWith(reason, (await _player.Refused(request)).Message);
}
