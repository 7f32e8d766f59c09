using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Plays an expedition like an ordinary player: visits it a few times a day and works on its goals until the energy is used up.</summary>
/// <remarks>Goods from the farm are unlimited, but energy isn't.</remarks>
sealed class ExpeditionPlayer
{
    /// <summary>The hours of the day at which the player visits the expedition.</summary>
    static readonly int[] Visits = [8, 12, 16, 19, 22];

    /// <summary>The average number of lunches that the player makes per visit. A lunch restores energy.</summary>
    const float LunchesPerVisit = .4f;

    /// <summary>How long the player's actions take, in seconds.</summary>
    const float
        SailingTime = 37, // the journey to the expedition and back
        TapTime = 2.5f, // the clicks on an obstacle
        PaymentTime = 5, // the payment at a building
        ReadingTime = 12, // reading the text of a completed quest
        StepTime = 1 / .35f; // walking one square

    /// <summary>The maximum number of squares that the avatar really walks. On a longer path, it skips the middle.</summary>
    const int LongestWalk = 12;

    readonly GamePlayer _player;
    readonly ExpeditionData _expedition;
    readonly ExpeditionSceneData _scene;
    readonly SimulatedExpeditionMap _map;
    readonly ExpeditionGoals _goals;
    readonly ObstacleChooser _obstacles;

    /// <summary>The time until which the player has been busy. The game's clock follows after each action.</summary>
    Timestamp _now;

    /// <summary>The part of a second that has passed since <see cref="_now"/>.</summary>
    float _seconds;

    /// <summary>The number of lunches that the player may still make.</summary>
    float _lunches;

    /// <param name="player">A player who has started the expedition.</param>
    public ExpeditionPlayer(GamePlayer player, ExpeditionData expedition)
    {
        _player = player;
        _expedition = expedition;
        _scene = expedition.AllScenes.First();
        _map = new(_scene);
        _goals = new(player, expedition, _map);
        _obstacles = new(_map, _goals);
    }

    /// <summary>Plays until all quests are completed. Checks how many days that takes, and that each quest has given its rewards once.</summary>
    public async Task AssertDays(double least, double most)
    {
        Assert.InRange(await PlayToEnd(maxDays: 20) ?? double.PositiveInfinity, least, most);
        _goals.AssertQuestRewards();
    }

    /// <summary>Plays until all quests are completed.</summary>
    /// <returns>How many days that took, or null if it takes longer than the maximum.</returns>
    async Task<double?> PlayToEnd(int maxDays)
    {
        var start = _now = _player.Ask(() => Timestamp.Now);
        await _player.Play(new ExpeditionScenes.Warp { access = _expedition.AllSceneNodes.First() });
        for (int day = 0; day < maxDays; day++)
            foreach (int hour in Visits)
            {
                var visit = start + Duration.Days(day) + Duration.Hours(hour - Visits[0]);
                _now = Timestamp.Max(_now, visit);
                _player.MoveTo(_now);
                await Visit();
                if (_goals.AreQuestsCompleted)
                    return (_now - start) / Duration.Days(1);
            }
        return null;
    }

    /// <summary>Plays until nothing is left to do or the energy is used up.</summary>
    async Task Visit()
    {
        _lunches += LunchesPerVisit;
        Spend(SailingTime);
        await CollectEventEnergy();
        while (await TryAct())
            _player.MoveTo(_now);
    }

    /// <summary>Lets time pass for the player. The game's clock stands still until the end of the action.</summary>
    void Spend(float seconds)
    {
        _seconds += seconds;
        int whole = (int)_seconds;
        _seconds -= whole;
        _now += Duration.Seconds(whole);
    }

    /// <summary>Collects the energy that players get from time to time if the expedition belongs to an event.</summary>
    async Task CollectEventEnergy()
    {
        var progress = _player.Ask(() => Promotions.InstanceReadonly.GetExpeditionEventProgress(_expedition)) as ExpeditionEventPromoProgress;
        if (progress != null && _player.Ask(() => progress.CanCollectCurrency))
            await _player.Play(new Promotions.EventCollectAccumulatedCurrency { eventData = progress.Data });
    }

    /// <summary>Performs the player's next action: works at a building or, if that isn't possible, clears an obstacle.</summary>
    /// <returns>False if there is nothing to do now, or not enough energy for it.</returns>
    async Task<bool> TryAct()
    {
        int completedQuests = await _goals.CompleteReady();
        Spend(completedQuests * ReadingTime);
        if (_goals.AreQuestsCompleted)
            return false;

        foreach (var building in _goals.FindOpen().OfType<ENodeNeedResources>())
            if (_map.IsVisible(_map.GetObject(building.sceneRef)) && await TryWorkAt(building))
                return true;

        var obstacle = _obstacles.Choose();
        if (obstacle == null || _player.Ask(() => Inventory.InstanceReadonly.expeditionEnergy) < obstacle.Energy)
            return false;
        await Clear(obstacle);
        return true;
    }

    /// <summary>Collects what a building has finished, or pays for its next step.</summary>
    /// <returns>False if neither is possible now.</returns>
    async Task<bool> TryWorkAt(ENodeNeedResources building)
    {
        var progress = _goals.GetProgress(building) as ENodeNeedResourcesProgress;
        if (progress != null && _player.Ask(() => progress.FinishedSteps) > 0)
        {
            await Continue(building, collect: true);
            return true;
        }

        bool hasFreeSlot = (progress?.PaidSteps ?? 0) < building.craftSlotCount;
        bool hasUnpaidStep = (progress?.ConsumedSteps ?? 0) < building.StepCount;
        if (!hasFreeSlot || !hasUnpaidStep)
            return false;

        var step = building.GetStep(progress?.progress ?? 0);
        bool isLunch = step.rewards.Any(reward => reward.IsCurrency(CurrencyType.ExpeditionEnergy));
        if (isLunch && _lunches < 1)
            return false;
        // Goods from the farm are unlimited, so only the things found on the expedition can be missing.
        var found = step.resources.Where(stack => stack.stackType != StackType.Item);
        if (!_player.Ask(() => Inventory.InstanceReadonly.Enough(found)))
            return false;

        var farmGoods = step.resources.Where(stack => stack.stackType == StackType.Item);
        await _player.Play(new TestRequests.Give { stacks = [.. farmGoods] });
        if (isLunch)
            _lunches--;
        Spend(PaymentTime);
        await Continue(building, collect: false);
        return true;
    }

    /// <summary>Sends the request for a building. If this finishes a bridge, opens the land behind it.</summary>
    /// <param name="collect">True to collect what the building has finished, false to pay for its next step.</param>
    async Task Continue(ENodeNeedResources building, bool collect)
    {
        const int noSpeedup = -1;
        await _player.Play(new Expeditions.CompleteNeedResourcesNode { node = building, cash = noSpeedup, needFinishTimer = collect });
        var thing = _map.GetObject(building.sceneRef);
        bool isBridge = thing.Data is ExpeditionBuildingData { passableOnBuilt: true };
        if (!isBridge || _goals.FindOpen().Contains(building))
            return;
        _map.Open(thing);
        _obstacles.ForgetPaths();
    }

    /// <summary>Walks to an obstacle and clears it.</summary>
    async Task Clear(ExpeditionObject thing)
    {
        await WalkTo(thing);
        var obstacle = (ExpeditionObstacleData)thing.Data;
        Spend(TapTime + obstacle.demolishTime);
        await _player.Play(new ExpeditionScenes.ClearObstacle
        {
            scene = _scene,
            sceneId = thing.Id,
            obstacle = obstacle,
            position = ExpeditionSceneData.GetPosition(thing.Id),
        });
        _map.Open(thing);
    }

    /// <summary>Moves the avatar next to an object. Sends a position in each new zone on the way, because the server unlocks only adjacent zones.</summary>
    async Task WalkTo(ExpeditionObject thing)
    {
        var path = new ExpeditionWalks(_map).GetPath(thing);
        int steps = path.Count - 1;
        Spend(Math.Min(steps, LongestWalk) * StepTime);
        _map.Avatar = path[^1];
        foreach (var square in path)
        {
            var cell = SimulatedExpeditionMap.ToCell(square);
            bool isNewZone = !_player.Server<ExpeditionScenes>().progress[_scene]!.openZones.Contains(_scene.GetZoneIndex(cell));
            if (isNewZone || square == _map.Avatar)
                await _player.Play(new ExpeditionScenes.MoveAvatar { scene = _scene, position = cell });
        }
    }
}
