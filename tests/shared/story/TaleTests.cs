using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

public class TaleTests
{
    static readonly TaleData Fair = TestTales.Fair;
    static readonly ItemStack Film = ItemStack.SpecialItem(Fair.costItem!, 1), Photo = ItemStack.SpecialItem(Fair.rewardItem!, 1);

    GamePlayer _player = null!;

    TaleProgress Progress => _player.Server<Tales>().progress!;

    string Albums => string.Join(' ', _player.Inventory.pendingChests.Select(pending => pending.chest!.name));

    Timestamp Now => _player.Ask(() => Timestamp.Now);

    [Fact]
    public async Task TaleTakesItemsForEachActionAndGivesItsRewards()
    {
        _player = await GamePlayer.Create();
        Assert.EndsWith("has requirements", (await _player.Refused(new Tales.StartTale { id = Fair })).Message);
        Assert.EndsWith("has requirements", (await _player.Refused(new Tales.StartTale { id = GlobalConfigs.Instance.tales.labStory })).Message);
        await Start();
        Assert.EndsWith("already started", (await _player.Refused(new Tales.StartTale { id = Fair })).Message);
        Assert.EndsWith("action 2 not active", (await _player.Refused(Do(2))).Message);

        await _player.Play(Do(1, answer: true)); // This action asks no question, so the answer is ignored.
        Assert.Equal((0, 0), (_player.Inventory.Count(Film), _player.Inventory.Count(Photo)));
        // The player can do the next action only after receiving the reward of the completed one.
        Assert.EndsWith("action 2 not active", (await _player.Refused(Do(2))).Message);
        await Update(rewarded: [1]);
        Assert.Equal((2, "testAlbum"), (_player.Inventory.Count(Photo), Albums));

        await _player.Give(Film.WithAmount(4));
        var (cash, money) = (_player.Inventory.cash, _player.Inventory.money);
        await _player.Play(Do(2, answer: true));
        Assert.Equal((cash + 3, money - 5), (_player.Inventory.cash, _player.Inventory.money));
        Assert.EndsWith("action 3 is not started", (await _player.Refused(Do(3))).Message);
        await _player.Play(Begin(3));
        await _player.Give(Progress.actions[(FileId)3]!.cost!);
        await _player.Play(Do(3));
        await Update(rewarded: [2, 3]);
        Assert.Equal((14, "testAlbum testBigAlbum testLastAlbum"), (_player.Inventory.Count(Photo), Albums));
        Assert.Null(Progress.LastChanceActionProgress);

        await _player.Play(Do(4));
        Assert.Equal((0, TaleState.Completed), (_player.Inventory.Count(Photo), _player.Ask(() => Tales.InstanceReadonly.GetState(Fair))));
        Assert.Equal("No active tale", (await _player.Refused(new Tales.UpdateActions())).Message);
        Assert.EndsWith("already started", (await _player.Refused(new Tales.StartTale { id = Fair })).Message);
    }

    /// <summary>If the extra time of a timed action expires, too, the tale continues. The player can earn the missed reward with another action.</summary>
    [Fact]
    public async Task ExpiredTimedActionGetsExtraTimeOnceAndLastChances()
    {
        await Start();
        await _player.Give(Film.WithAmount(4));
        await _player.Play(Do(1));
        await Update(rewarded: [1]);
        await _player.Play(Do(2));
        await _player.Play(Begin(3));
        var timed = Progress.actions[(FileId)3]!;
        await _player.Give(timed.cost!);

        // The player returns only a day after the deadline, and gets the full extra time nevertheless.
        TestServices.Use(new TestAccounts().Service);
        _player.MoveTo(timed.finishTime + Duration.Days(1));
        await _player.LogIn(new Status.AuthRequest { auth = Status.AuthData.Device("phone") });
        await _player.Play(new Tales.StartExtraTime());
        timed = Progress.actions[(FileId)3]!;
        Assert.Equal(Now + Fair.extraTime, timed.finishTime);
        Assert.True(CanDo(3));
        _player.MoveTo(timed.finishTime);
        await _player.Play(new Tales.StartExtraTime()); // Extra time is given only once.
        Assert.False(CanDo(3));
        await Update(rewarded: [2], expired: [3]);
        Assert.True(_player.Ask(() => Tales.InstanceReadonly.IsActiveAndParentsRewarded(Action(4))));

        // The player has 5 of the 14 photos. Action 5 can be repeated and gives 4 photos each time. Action 4 gives the last one.
        var deadline = Now + Fair.LastChanceAction!.duration;
        await _player.Play(Begin(5));
        for (int i = 0; i < 2; i++)
        {
            if (i > 0)
                await Update(rewarded: [5]);
            Assert.Equal(deadline, Progress.LastChanceActionProgress!.finishTime);
            if (i == 0)
            {
                // The extra time of the last-chance action also counts when the player repeats it.
                _player.MoveTo(deadline);
                await _player.Play(new Tales.StartExtraTime());
                deadline += Fair.extraTime;
            }
            await _player.Give(Progress.LastChanceActionProgress.cost!);
            await _player.Play(Do(5));
        }

        await Update(rewarded: [5]);
        Assert.True(Progress.LastChanceActionProgress!.Completed);

        await _player.Play(Do(4));
        Assert.Equal("testAlbum testBigAlbum testLastAlbum", Albums);
        Assert.False(_player.Server<Tales>().IsActive(Fair));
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

        await _player.Play(new Modules.Tutorial.Start { id = TutorialId.TalesOpenTutorial });
        await _player.Play(new Modules.Tutorial.Complete { id = TutorialId.TalesOpenTutorial });

        Assert.Equal(brought, _player.Ask(() => Tales.InstanceReadonly.GetReward(order)).amount);

        // The player also receives the films when completing an order.
        var next = _player.Server<Orderboard>().orders[0]!;
        await _player.Give(next.required);
        var films = _player.Ask(() => Tales.InstanceReadonly.GetReward(next));
        await _player.Exchange(new Orderboard.CollectOrderRequest { orderId = 0 }, next.required, [.. next.award, films]);
    }

    [Fact]
    public void TimedActionsBeyondTheMaximumAreSkipped()
    {
        using var player = new TestPlayer(level: 5);
        var tale = player.Module<Tales>().progress = new() { id = TestTales.Rush };
        foreach (var action in tale.id.Actions.Where(action => action.IsRoot))
            tale.AddAction(action, completed: false);

        Assert.Equal("1 2 3+ 4", Describe(tale));
        Assert.Equal(0, tale.CurrentRewardAmount);
        Assert.Equal(2, tale.ActiveTimepressActions.Select(action => action.cost![0].itemId).Distinct().Count());
    }

    /// <summary>The tale's configuration has changed since the profile was stored. Texts list ids of actions: + means completed, - means expired.</summary>
    /// <param name="before">The actions in the stored profile.</param>
    /// <param name="after">The actions after the profile has been checked.</param>
    /// <param name="photos">How many photos the player has afterwards. Photos are the tale's reward items.</param>
    [Theory]
    [InlineData("1+ 2 9", "1+ 2 3", 0)] // Action 9 no longer exists, and action 3 is new.
    [InlineData("2", "1", 0)] // Action 2 now needs action 1.
    [InlineData("2+", "2+ 1+ 3", 2)]
    [InlineData("1+ 2+ 3-", "1+ 2+ 3- 4", 0)]
    [InlineData("1+ 2 3+ 4+", "1+ 2 3+ 4+", 0)]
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
            tales["progress"] = new BsonDocument { ["id"] = (int)Fair.itemId, ["completed"] = new BsonArray { (1L << 32) | (uint)Fair.itemId } };
        }, nameof(Tales));

        _player = await GamePlayer.Create(old);

        Assert.Equal("1+ 2 3+", Describe(Progress));
        Assert.Equal((2, cash + 1), (_player.Inventory.Count(Photo), _player.Inventory.cash));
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
        "costItem": "film", "rewardItem": "film", "rewards": { "columns": "amount reward", "rows": [[10, "album"], [10, "album"], [10, "album"]] },
        "elements": [{ "class": "LastChanceTaleAction", "fileId": 1, "description": "a", "icon": "a" }, { "class": "LastChanceTaleAction", "fileId": 2, "description": "a" }]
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

    static Tales.CompleteTaleAction Do(int id, bool answer = false) => new() { action = Action(id), choiceResult = answer };

    static Tales.StartTimepressAction Begin(int id) => new() { action = (TimepressTaleActionData)Action(id) };

    static string Describe(TaleProgress? tale) =>
        string.Join(' ', tale?.actions.Select(pair => $"{(int)pair.Key}{(pair.Value.Expired ? "-" : pair.Value.Completed ? "+" : "")}") ?? []);

    bool CanDo(int id) => _player.Ask(() => Tales.InstanceReadonly.CanCompleteAction(Action(id), checkRewarded: true));

    async Task Start()
    {
        _player ??= await GamePlayer.Create();
        await _player.Play(new TestRequests.SetLevel { level = 5 });
        await _player.Play(new Tales.StartTale { id = Fair });
        Assert.Equal(2, _player.Inventory.Count(Film));
    }

    async Task Update(int[] rewarded, params int[] expired)
    {
        var request = new Tales.UpdateActions { expireActions = true };
        await _player.Play(request);
        Assert.Equal(rewarded.Select(Action), request.GetResult().rewardedActions);
        Assert.Equal(expired.Select(Action), request.GetResult().expiredActions);
        Assert.False(_player.Ask(() => Tales.InstanceReadonly.CanClaimAnyReward));
    }
}
