using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Plays an expedition like an ordinary player: visits it a few times a day and always works on the nearest goal.</summary>
/// <remarks>Goods from the farm are unlimited, but energy isn't.</remarks>
sealed class ExpeditionPlayer(GamePlayer player, ExpeditionData journey)
{
    /// <summary>The hours of the day at which the player visits the expedition.</summary>
    static readonly int[] Visits = [8, 12, 16, 19, 22];

    /// <summary>The average number of lunches that the player makes per visit. A lunch restores energy.</summary>
    const float LunchesInVisit = .4f;

    /// <summary>How long the player's actions take, in seconds.</summary>
    const float
        Sailing = 37, // the journey to the expedition and back
        Taps = 2.5f, // the clicks on an obstacle
        Task = 5, // the payment at a building
        Reading = 12, // reading the text of a completed quest
        Step = 1 / .35f; // walking one square

    /// <summary>The maximum number of squares that the avatar really walks. On a longer path, it skips the middle.</summary>
    const int LongestWalk = 12;

    static readonly Vector2Int[] Sides = [new(0, -1), new(-1, 0), new(1, 0), new(0, 1)];

    readonly ExpeditionSceneData _map = journey.AllScenes.First();
    readonly Dictionary<Vector2Int, Thing> _at = [];
    readonly Dictionary<SceneId, Thing> _things = [];
    readonly HashSet<Vector2Int> _open = [];
    readonly HashSet<SceneId> _seen = [];
    readonly Dictionary<SceneId, (int Built, List<Thing> Things)> _paths = [];
    readonly HashSet<ExpeditionNode> _built = [];
    readonly List<ItemStack> _questRewards = [];
    Vector2Int _here;
    Timestamp _start, _now;
    float _seconds, _lunches;

    sealed record Thing(SceneId Id, ExpeditionEntityData Data, Vector2Int[] Squares)
    {
        public bool IsGone { get; set; }
        public int Energy => Data is ExpeditionObstacleData obstacle ? obstacle.EnergyCost.amount : 0;
    }

    bool IsFinished => player.Ask(() => journey.elements.OfType<ENodeQuest>().All(quest => Expeditions.InstanceReadonly.IsNodeCompleted(quest)));

    /// <summary>Plays until all quests are completed. Checks how many days that takes, and that each quest has given its rewards once.</summary>
    public async Task AssertDays(double least, double most)
    {
        Assert.InRange(await PlayToEnd(days: 20) ?? double.PositiveInfinity, least, most);
        var rewards = journey.elements.OfType<ENodeQuest>().SelectMany(quest => quest.rewards);
        Assert.Equal(Possessions.DescribeChanges([], rewards), Possessions.DescribeChanges([], _questRewards));
    }

    /// <summary>Plays until all quests are completed.</summary>
    /// <returns>How many days that took, or null if the given days weren't enough.</returns>
    async Task<double?> PlayToEnd(int days)
    {
        foreach (var kind in _map.places)
            foreach (var id in kind.ids)
                Place(new(id, kind.entity, [.. new RectInt(
                    ToSquare(ExpeditionSceneData.GetPosition(id)).x, ToSquare(ExpeditionSceneData.GetPosition(id)).y,
                    kind.entity.size.x / 2, kind.entity.size.y / 2).Cells]));
        _now = _start = player.Ask(() => Timestamp.Now);
        await player.Play(new ExpeditionScenes.Warp { access = journey.AllSceneNodes.First() });
        _here = ToSquare(_map.avatarSpawn);
        Reveal([_here]);
        for (int day = 0; day < days; day++)
            foreach (int hour in Visits)
            {
                _now = Timestamp.Max(_now, _start + Duration.Days(day) + Duration.Hours(hour - Visits[0]));
                player.MoveTo(_now);
                _lunches += LunchesInVisit;
                Spend(Sailing);
                await TakeBonus();
                while (await Act())
                    player.MoveTo(_now);
                if (IsFinished)
                    return (_now - _start).value / (double)GameTime.DAY;
            }
        return null;
    }

    static Vector2Int ToSquare(Vector2Int cell) => new(cell.x / ExpeditionSceneData.SquareCells, cell.y / ExpeditionSceneData.SquareCells);

    void Place(Thing thing)
    {
        _things.Add(thing.Id, thing);
        foreach (var square in thing.Squares)
            _at[square] = thing;
    }

    void Spend(float seconds)
    {
        _seconds += seconds;
        int whole = (int)_seconds;
        _seconds -= whole;
        _now += Duration.Seconds(whole);
    }

    async Task TakeBonus()
    {
        if (player.Ask(() => Promotions.InstanceReadonly.GetExpeditionEventProgress(journey)) is ExpeditionEventPromoProgress running
            && player.Ask(() => running.CanCollectCurrency))
            await player.Play(new Promotions.EventCollectAccumulatedCurrency { eventData = running.Data });
    }

    // ---- The map

    bool IsGround(Vector2Int square) => _map.IsPassable(new(square.x * ExpeditionSceneData.SquareCells, square.y * ExpeditionSceneData.SquareCells));

    bool IsFree(Vector2Int square) => IsGround(square) && (!_at.TryGetValue(square, out var thing) || thing.IsGone);

    static IEnumerable<Vector2Int> Around(Vector2Int square) => Sides.Select(side => square + side);

    /// <summary>Removes the clouds from all reachable squares and from the objects beside them.</summary>
    void Reveal(IEnumerable<Vector2Int> from)
    {
        var todo = new Queue<Vector2Int>(from.Where(IsFree));
        _open.UnionWith(todo);
        while (todo.TryDequeue(out var square))
            foreach (var next in Around(square))
                if (_at.TryGetValue(next, out var thing) && !thing.IsGone)
                    _seen.Add(thing.Id);
                else if (IsFree(next) && _open.Add(next))
                    todo.Enqueue(next);
    }

    /// <summary>Returns all reachable squares, each with its distance in steps and the square before it on the path.</summary>
    Dictionary<Vector2Int, (int Steps, Vector2Int From)> Walks()
    {
        var walks = new Dictionary<Vector2Int, (int Steps, Vector2Int)> { [_here] = (0, _here) };
        var todo = new Queue<Vector2Int>([_here]);
        while (todo.TryDequeue(out var square))
            foreach (var next in Around(square))
                if (_open.Contains(next) && walks.TryAdd(next, (walks[square].Steps + 1, square)))
                    todo.Enqueue(next);
        return walks;
    }

    /// <summary>Returns the first obstacle on the cheapest path to an object that can't be reached yet, or null if there is no path.</summary>
    Thing? FindFirstObstacle(Thing goal)
    {
        var (built, obstacles) = _paths.GetValueOrDefault(goal.Id, (-1, []));
        obstacles.RemoveAll(thing => thing.IsGone);
        // A new building, such as a bridge, can open a shorter path, so the path is searched again after each one.
        if (built != _built.Count || obstacles.Count > 0 && !_seen.Contains(obstacles[0].Id))
            _paths[goal.Id] = (_built.Count, obstacles = Search(goal));
        return obstacles.FirstOrDefault();
    }

    List<Thing> Search(Thing goal)
    {
        var cost = _open.ToDictionary(square => square, _ => 0f);
        var from = new Dictionary<Vector2Int, Vector2Int>();
        var todo = new PriorityQueue<Vector2Int, float>(_open.Select(square => (square, 0f)));
        while (todo.TryDequeue(out var square, out float price))
        {
            if (price > cost[square])
                continue;
            foreach (var next in Around(square))
            {
                var thing = _at.GetValueOrDefault(next);
                if (thing == goal)
                    return [.. Trace(square).Where(step => !IsFree(step)).Select(step => _at[step])];
                if (!IsGround(next) || !IsFree(next) && thing!.Data is not ExpeditionObstacleData)
                    continue;
                float total = price + .01f + (IsFree(next) ? 0 : thing!.Energy);
                if (total >= cost.GetValueOrDefault(next, float.MaxValue))
                    continue;
                (cost[next], from[next]) = (total, square);
                todo.Enqueue(next, total);
            }
        }
        return [];

        List<Vector2Int> Trace(Vector2Int end)
        {
            List<Vector2Int> path = [end];
            while (from.TryGetValue(path[^1], out var before))
                path.Add(before);
            path.Reverse();
            return path;
        }
    }

    // ---- The goals

    /// <summary>Returns the goals on which the player can work now.</summary>
    ExpeditionNode[] FindOpen() => player.Ask(() =>
    {
        var run = Expeditions.InstanceReadonly.progress[journey]!;
        return journey.elements.Where(node =>
            !run.IsNodeCompleted(node)
            && run.AllParentsCompleted(node)
            && (node.autoStart || node.ParentQuest is not { } quest || run.AllParentsCompleted(quest))).ToArray();
    });

    ExpeditionNodeProgress? Record(ExpeditionNode node) => player.Ask(() => Expeditions.InstanceReadonly.progress[journey]!.progress[node.fileId]);

    bool CanComplete(ExpeditionNode node) => player.Ask(() => node.CanComplete(Record(node)));

    /// <summary>Updates and completes all goals that need no action of the player, until there are no more of them.</summary>
    async Task Settle()
    {
        bool again = true;
        while (again)
        {
            again = false;
            foreach (var node in FindOpen())
                again |= await Settle(node);
        }
    }

    async Task<bool> Settle(ExpeditionNode node)
    {
        if (node is ENodeQuest or ENodeClearObstacle { item.Empty: false } && Record(node) == null)
            await player.Play(new Expeditions.StartNode { node = node });
        if (node is ENodeUncoverObject search)
        {
            int mask = search.targets.Select((target, index) => _seen.Contains(target.id) ? 1 << index : 0).Sum();
            if (mask == (Record(node)?.progress ?? 0))
                return false;
            await player.Play(new Expeditions.UpdateUncoverObjectNode { node = node, mask = mask });
            return true;
        }
        if (node is not (ENodeQuest or ENodeCondition) || !CanComplete(node))
            return false;
        var rewards = await player.PlayForRewards(new Expeditions.CompleteNode { node = node });
        if (node is ENodeQuest)
        {
            _questRewards.AddRange(rewards);
            Spend(Reading);
        }
        return true;
    }

    /// <summary>Performs the player's next action.</summary>
    /// <returns>False if there is nothing to do now, or not enough energy for it.</returns>
    async Task<bool> Act()
    {
        await Settle();
        if (IsFinished)
            return false;
        foreach (var work in FindOpen().OfType<ENodeNeedResources>())
            if (_seen.Contains(work.sceneRef.id) && await Work(work))
                return true;
        if (FindNext() is not { } next || player.Ask(() => Inventory.InstanceReadonly.expeditionEnergy) < next.Energy)
            return false;
        await Clear(next);
        return true;
    }

    async Task<bool> Work(ENodeNeedResources work)
    {
        var record = Record(work) as ENodeNeedResourcesProgress;
        if (record is { finishTime: { IsNull: false } finish } && player.Ask(() => finish.Passed))
        {
            await Send(work, take: true);
            return true;
        }
        var step = work.GetStep(record?.progress ?? 0);
        bool isLunch = step.rewards.Any(reward => reward.IsCurrency(CurrencyType.ExpeditionEnergy));
        int running = record is { finishTime.IsNull: false } ? record.craftQueueLength + 1 : 0;
        if (running >= work.craftSlotCount || (record?.ConsumedSteps ?? 0) >= work.StepCount || isLunch && _lunches < 1)
            return false;
        if (!player.Ask(() => Inventory.InstanceReadonly.Enough(step.resources.Where(stack => stack.stackType != StackType.Item))))
            return false;
        await player.Play(new TestRequests.Give { stacks = [.. step.resources.Where(stack => stack.stackType == StackType.Item)] });
        _lunches -= isLunch ? 1 : 0;
        Spend(Task);
        await Send(work, take: false);
        return true;
    }

    async Task Send(ENodeNeedResources work, bool take)
    {
        await player.Play(new Expeditions.CompleteNeedResourcesNode { node = work, cash = -1, needFinishTimer = take });
        var thing = _things[work.sceneRef.id];
        if (thing.Data is not ExpeditionBuildingData { passableOnBuilt: true } || FindOpen().Contains(work) || !_built.Add(work))
            return;
        thing.IsGone = true;
        Reveal(thing.Squares);
    }

    /// <summary>Returns the obstacle to clear next, or null if there is none. Goals that only ask to clear obstacles come last.</summary>
    Thing? FindNext()
    {
        var walks = Walks();
        int Distance(Thing thing) => thing.Squares.SelectMany(Around).Where(walks.ContainsKey).Select(square => walks[square].Steps).DefaultIfEmpty(999).Min();
        var options = new List<(bool IsNear, int Distance, Thing Thing)>();
        foreach (var node in FindOpen().OfType<IENodeWithHint>())
        {
            SceneIdRef[] targets = node switch
            {
                ENodeClearObstacle clearing => clearing.obstacles,
                ENodeUncoverObject search => search.targets,
                ENodeNeedResources work => [work.sceneRef],
                _ => []
            };
            Thing[] things = [.. targets.Select(target => _things[target.id]).Where(thing => !thing.IsGone)];
            bool isClearing = node is ENodeClearObstacle;
            var found = isClearing
                ? things.Where(thing => _seen.Contains(thing.Id) && Distance(thing) < 999).MinBy(thing => Distance(thing) + thing.Energy / 3f)
                : null;
            found ??= things.Where(thing => !_seen.Contains(thing.Id)).Select(FindFirstObstacle).FirstOrDefault(obstacle => obstacle != null);
            if (found != null)
                options.Add((isClearing, Distance(found), found));
        }
        return options.OrderBy(option => option.IsNear).ThenBy(option => option.Distance).Select(option => option.Thing).FirstOrDefault();
    }

    async Task Clear(Thing thing)
    {
        await Go(thing);
        Spend(Taps + ((ExpeditionObstacleData)thing.Data).demolishTime);
        var clear = new ExpeditionScenes.ClearObstacle
        {
            scene = _map,
            sceneId = thing.Id,
            obstacle = (ExpeditionObstacleData)thing.Data,
            position = ExpeditionSceneData.GetPosition(thing.Id)
        };
        await player.Play(clear);
        thing.IsGone = true;
        Reveal(thing.Squares);
    }

    /// <summary>Moves the avatar next to an object. Sends a position in each new zone on the way, because the server unlocks only adjacent zones.</summary>
    async Task Go(Thing thing)
    {
        var walks = Walks();
        var square = thing.Squares.SelectMany(Around).Where(walks.ContainsKey).MinBy(square => walks[square].Steps);
        Spend(Math.Min(walks[square].Steps, LongestWalk) * Step);
        List<Vector2Int> path = [square];
        while (path[^1] != _here)
            path.Add(walks[path[^1]].From);
        path.Reverse();
        _here = square;
        foreach (var step in path)
        {
            var cell = new Vector2Int(step.x * ExpeditionSceneData.SquareCells, step.y * ExpeditionSceneData.SquareCells);
            if (step == square || !player.Server<ExpeditionScenes>().progress[_map]!.openZones.Contains(_map.GetZoneIndex(cell)))
                await player.Play(new ExpeditionScenes.MoveAvatar { scene = _map, position = cell });
        }
    }
}
