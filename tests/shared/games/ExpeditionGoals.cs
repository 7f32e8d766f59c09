using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>The goals of an expedition as a simulated player sees them. Completes those that need no action on the map.</summary>
sealed class ExpeditionGoals(GamePlayer player, ExpeditionData expedition, SimulatedExpeditionMap map)
{
    readonly List<ItemStack> _questRewards = [];

    public bool AreQuestsCompleted => player.Ask(() => Quests.All(quest => Expeditions.InstanceReadonly.IsNodeCompleted(quest)));

    IEnumerable<ENodeQuest> Quests => expedition.elements.OfType<ENodeQuest>();

    /// <summary>Returns the goals on which the player can work now.</summary>
    public ExpeditionNode[] FindOpen() => player.Ask(() =>
    {
        var progress = Expeditions.InstanceReadonly.progress[expedition]!;
        return expedition.elements.Where(IsOpen).ToArray();

        bool IsOpen(ExpeditionNode goal)
        {
            if (progress.IsNodeCompleted(goal) || !progress.AllParentsCompleted(goal))
                return false;
            // Goals that don't start automatically begin with their quest.
            return goal.autoStart || goal.ParentQuest is not { } quest || progress.AllParentsCompleted(quest);
        }
    });

    /// <summary>Returns the progress of a goal, or null if it hasn't started.</summary>
    public ExpeditionNodeProgress? GetProgress(ExpeditionNode goal) =>
        player.Ask(() => Expeditions.InstanceReadonly.progress[expedition]!.progress[goal.fileId]);

    /// <summary>Starts, updates and completes all goals that need no other action of the player, until there are no more of them.</summary>
    /// <returns>The number of completed quests.</returns>
    public async Task<int> CompleteReady()
    {
        int completedQuests = 0;
        bool hasChanged;
        do
        {
            hasChanged = false;
            foreach (var goal in FindOpen())
                if (await TryAdvance(goal))
                {
                    hasChanged = true;
                    completedQuests += goal is ENodeQuest ? 1 : 0;
                }
        }
        while (hasChanged);
        return completedQuests;
    }

    /// <summary>Checks that the quests have given exactly their configured rewards.</summary>
    public void AssertQuestRewards() =>
        Assert.Equal(Possessions.DescribeChanges([], Quests.SelectMany(quest => quest.rewards)), Possessions.DescribeChanges([], _questRewards));

    /// <returns>Whether the goal was updated or completed.</returns>
    async Task<bool> TryAdvance(ExpeditionNode goal)
    {
        bool mustBeStarted = goal is ENodeQuest or ENodeClearObstacle { item.Empty: false };
        if (mustBeStarted && GetProgress(goal) == null)
            await player.Play(new Expeditions.StartNode { node = goal });
        if (goal is ENodeUncoverObject search)
            return await TryReportDiscoveries(search);
        bool completesWithoutWork = goal is ENodeQuest or ENodeCondition;
        if (!completesWithoutWork || !player.Ask(() => goal.CanComplete(GetProgress(goal))))
            return false;
        var rewards = await player.PlayForRewards(new Expeditions.CompleteNode { node = goal });
        if (goal is ENodeQuest)
            _questRewards.AddRange(rewards);
        return true;
    }

    /// <summary>Reports which of the objects that the player looks for are visible now.</summary>
    /// <returns>False if that hasn't changed.</returns>
    async Task<bool> TryReportDiscoveries(ENodeUncoverObject search)
    {
        int discovered = 0; // One bit for each object
        for (int i = 0; i < search.targets.Length; i++)
            if (map.IsVisible(map.GetObject(search.targets[i])))
                discovered |= 1 << i;
        if (discovered == (GetProgress(search)?.progress ?? 0))
            return false;
        await player.Play(new Expeditions.UpdateUncoverObjectNode { node = search, mask = discovered });
        return true;
    }
}
