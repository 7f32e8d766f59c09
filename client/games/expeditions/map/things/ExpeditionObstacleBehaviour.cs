using Corvane.Gui.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Games;

/// <summary>An obstacle on an expedition's map. The first click shows what it costs to clear it, the second click clears it.</summary>
public sealed class ExpeditionObstacleBehaviour(ExpeditionObstacleData data, SceneId sceneId, bool isOneOfAKind)
    : ExpeditionEntityBehaviour(data, sceneId, isLandmark: false)
{
    ExpeditionObstacleTooltip? _tooltip;

    /// <summary>Dispatched when the player has cleared an obstacle or a part of it.</summary>
    /// <param name="fullClear">Whether the obstacle is completely cleared. Otherwise, the player's energy wasn't enough.</param>
    public readonly record struct ClearObstacleEvent(ExpeditionObstacleBehaviour behaviour, bool fullClear) : EventManager.IEvent;

    public new ExpeditionObstacleData Data => data;

    /// <summary>The energy that the player still has to spend to clear the obstacle.</summary>
    public int EnergyLeft => Math.Max(0, data.EnergyCost.amount - EnergySpent);

    /// <summary>Whether the player needs no more energy for the obstacle. It can still cost items.</summary>
    public bool IsFree => EnergyLeft == 0;

    /// <summary>The tooltip with the costs, or null if it was never opened.</summary>
    public ExpeditionObstacleTooltip? ObstacleTooltip => _tooltip.Alive();

    /// <summary>The position of the tooltip in the world, or null if it isn't shown.</summary>
    public Vector3? TooltipPosition => _tooltip is { Shown: true } ? Object.WorldPosition + ui.CenterOffset : null;

    /// <summary>Obstacles under clouds can be clicked, too. The click then shows which obstacle must be cleared first.</summary>
    public override int tapPriority => Spawned ? 0 : IDefaultTapHandler.Untappable;

    protected override bool HasInteractionTooltip => true;

    int EnergySpent => ExpeditionScenes.InstanceReadonly.GetEnergySpent(Scene!.SceneData, SceneId);

    public override void CloseTooltip()
    {
        base.CloseTooltip();
        ObstacleTooltip?.Withdraw();
    }

    /// <summary>Offers the player what is missing for clearing the obstacle. Returns whether the player can pay now.</summary>
    /// <param name="fullClear">Whether the energy must be enough for the whole obstacle. Otherwise, any energy is enough.</param>
    public async Task<bool> CanClear(bool fullClear) =>
        (IsFree || UserGlobal.EnsureHaveEnergy(fullClear ? EnergyLeft : 1))
            && await UserGlobal.EnsureEnough(data.CostExceptEnergy, LocationType.Expedition);

    /// <summary>Spends the player's energy on the obstacle. The obstacle disappears if that was enough.</summary>
    public async Task Clear()
    {
        // The expedition may have ended while the player was asked to pay or the avatar was working.
        if (Scene!.ActiveExpedition == null)
            return;
        using var locked = Lock();
        // Found now, because clearing its last obstacle completes the node.
        var node = ExpeditionSystem.GetActiveNodes<ENodeClearObstacleBehaviour>().FirstOrDefault(active => active.HasTarget(this));
        var response = await new ExpeditionScenes.ClearObstacle { scene = Scene.SceneData, sceneId = SceneId, obstacle = data, position = Position };
        if (IsDestroyed)
            return;
        List<ItemStack> rewards = [.. response.rewards ?? []];
        if (response.fullClear)
        {
            rewards.AddRange(GetFinalRewards(node));
            SoundConfig.C.grassCollectEvent.PlayOnceInDefault();
            Despawn();
        }
        EventManager.Instance.Dispatch(new ClearObstacleEvent(this, response.fullClear));
        DropSystem.Drop(rewards.SelectMany(Split), Object.WorldPosition, waitDelay: .1f, options: new() { Clickable = false });
    }

    /// <summary>Returns the nearest cell beside the obstacle where the avatar can stand, or the avatar's current cell if there is none.</summary>
    public Vector2Int GetNearestAvatarPosition(ExpeditionSceneGrid grid)
    {
        var from = ExpeditionScenes.InstanceReadonly.GetAvatarPosition(Scene!.SceneData);
        return Cells.SelectMany(cell => GridHelper.Directions.Select(direction => cell + direction))
            .Where(cell => cell == from || grid[cell].CanMoveAvatar)
            .DefaultIfEmpty(from)
            .MinBy(cell => GridHelper.GetDistance(cell, from));
    }

    protected override Task ShowView() => ReplaceView(GetAppearance().Model);

    protected override void OnReplaceView()
    {
        var appearance = GetAppearance();
        View!.Object.Angles = new(0, appearance.Turn, 0);
        View.Object.Scale = new(appearance.Size);
        base.OnReplaceView();
    }

    protected override Task OnTap()
    {
        if (!IsDiscovered)
            return ShowWhyNot();
        Hint?.TryCloseHint(this);
        return ObstacleTooltip is { CanClear: true } ? StartClearing() : ShowInteractionTooltip();
    }

    protected override Task ShowInteractionTooltip()
    {
        _tooltip = ObstacleTooltip ?? ui.AddUI(new ExpeditionObstacleTooltip(), height: 0);
        return _tooltip.Show(this, data.GetCost(EnergySpent));
    }

    /// <summary>Clears the obstacle. If that costs energy, the avatar first has to walk there and work.</summary>
    async Task StartClearing()
    {
        ObstacleTooltip?.Close();
        if (!IsFree)
        {
            ExpeditionSceneDemolitionQueue.Get(Scene)?.AddToQueue(this);
            return;
        }
        bool canClear = await CanClear(fullClear: false);
        if (canClear)
            await Clear();
    }

    /// <summary>Shows which obstacle the player must clear before this one. If there is none, a message says why the avatar can't go there.</summary>
    async Task ShowWhyNot()
    {
        if (Hint is not { } hint)
            return;
        await hint.ShowEntities([this], showPath: false);
        if (hint.PathObstacle == null)
            ExpeditionAvatar.Get(Scene)?.MoveTo(Object.WorldPosition);
    }

    /// <summary>Returns what a completely cleared obstacle brings besides its own reward: points for the event, and items that the node produces.</summary>
    IEnumerable<ItemStack> GetFinalRewards(ENodeClearObstacleBehaviour? node)
    {
        if (Scene!.ActiveExpedition?.Event?.Data is { } running)
            yield return ItemStack.EventScore(running, running.GetScore(data));
        foreach (var item in node?.GetExpeditionItemRewards() ?? [])
            yield return item;
    }

    ObstacleAppearance GetAppearance() =>
        ObstacleAppearance.At(data.view.guid, new(Position.x / ExpeditionSceneGrid.DownScale, Position.y / ExpeditionSceneGrid.DownScale), isOneOfAKind);

    /// <summary>Splits a reward into pieces that fly separately. Most pieces are single items; energy flies in larger portions.</summary>
    static IEnumerable<ItemStack> Split(ItemStack stack) =>
        stack.IsCurrency(CurrencyType.ExpeditionEnergy) ? stack.SplitItem(1, GlobalConfigs.Instance.expeditionEnergyData.energyDropStack) : stack.SplitByOne();
}
