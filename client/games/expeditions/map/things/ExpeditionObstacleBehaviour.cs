using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Something in the way. The first tap tells what it takes to clear it, the second one does it.</summary>
public sealed class ExpeditionObstacleBehaviour(ExpeditionObstacleData data, SceneId sceneId, bool isOneOfAKind) : ExpeditionEntityBehaviour(data, sceneId, isLandmark: false)
{
    /// <summary>For which a tap beside the tooltip, which closes it, still counts as the second one. In seconds.</summary>
    const float Grace = .1f;

    ExpeditionObstacleTooltip? _tooltip;

    /// <summary>The next tap clears it.</summary>
    bool _canClear;

    /// <summary>Somebody has worked on it.</summary>
    /// <param name="fullClear">It is gone.</param>
    public readonly record struct ClearObstacleEvent(ExpeditionObstacleBehaviour behaviour, bool fullClear) : EventManager.IEvent;

    public new ExpeditionObstacleData Data => data;

    /// <summary>Energy that the player has still to spend on it.</summary>
    public int EnergyLeft => Math.Max(0, data.EnergyCost.amount - EnergySpent);

    public bool IsFree => EnergyLeft == 0;

    /// <summary>Null while there is none.</summary>
    public Vector3? TooltipPosition => _tooltip is { Shown: true } ? Object.WorldPosition + ui.CenterOffset : null;

    public ExpeditionObstacleTooltip? ObstacleTooltip => _tooltip.Alive();

    /// <summary>Below the clouds, too: then the player is told what lies there.</summary>
    public override int tapPriority => Spawned ? 0 : IDefaultTapHandler.Untappable;

    protected override bool HasInteractionTooltip => true;

    ExpeditionSceneData Map => ((ExpeditionScene)Scene!).SceneData;

    int EnergySpent => ExpeditionScenes.InstanceReadonly.GetEnergySpent(Map, SceneId);

    public override void CloseTooltip()
    {
        base.CloseTooltip();
        _tooltip.Alive()?.Close();
        _canClear = false;
    }

    /// <summary>Offers the player what they lack.</summary>
    /// <param name="fullClear">They want to be done with it; else a first bit of energy is enough.</param>
    public async Task<bool> CanClear(bool fullClear) =>
        (IsFree || UserGlobal.EnsureHaveEnergy(fullClear ? EnergyLeft : 1))
            && await UserGlobal.EnsureEnough(data.CostExceptEnergy, LocationType.Expedition);

    /// <summary>What the player has paid for already goes, or at least a part of it.</summary>
    public async Task Clear()
    {
        // The journey may have ended while the player was asked, or the traveller was at work.
        if (((ExpeditionScene)Scene!).ActiveExpedition == null)
            return;
        using var locked = Lock();
        var node = ExpeditionSystem.GetActiveNodes<ENodeClearObstacleBehaviour>().FirstOrDefault(node => node.HasTarget(this));
        var place = Object.WorldPosition;
        var response = await new ExpeditionScenes.ClearObstacle { scene = Map, sceneId = SceneId, obstacle = data, position = Position };
        if (IsDestroyed)
            return;
        var rewards = new List<ItemStack>(response.rewards ?? []);
        if (response.fullClear)
        {
            if (((ExpeditionScene)Scene!).ActiveExpedition?.Event?.Data is { } running)
                rewards.Add(ItemStack.EventScore(running, running.GetScore(data)));
            rewards.AddRange(node?.GetExpeditionItemRewards() ?? []);
            Despawn();
        }
        EventManager.Instance.Dispatch(new ClearObstacleEvent(this, response.fullClear));
        DropSystem.Drop(rewards.SelectMany(Split), place, waitDelay: .1f, options: new() { Clickable = false });
    }

    /// <summary>The nearest cell beside it where the player's traveller can stand. If there is none, they stay where they are.</summary>
    public Vector2Int GetNearestAvatarPosition(ExpeditionSceneGrid grid)
    {
        var from = ExpeditionScenes.InstanceReadonly.GetAvatarPosition(Map);
        var (nearest, best) = (from, float.MaxValue);
        foreach (var cell in Cells)
            foreach (var direction in GridHelper.Directions)
                if (GridHelper.GetDistance(cell + direction, from) is var distance && distance < best && (distance == 0 || grid[cell + direction].CanMoveAvatar))
                    (nearest, best) = (cell + direction, distance);
        return nearest;
    }

    protected override Task ShowView()
    {
        var stance = GetStance();
        return ReplaceView(stance.Model);
    }

    protected override void OnReplaceView()
    {
        var stance = GetStance();
        (View!.Object.Angles, View.Object.Scale) = (new(0, stance.Turn, 0), new(stance.Size));
        base.OnReplaceView();
    }

    protected override async Task OnTap()
    {
        if (!IsDiscovered)
        {
            await ShowWhyNot();
            return;
        }
        Hint?.TryCloseHint(this);
        if (!_canClear)
        {
            await ShowInteractionTooltip();
            return;
        }
        _tooltip.Alive()?.Close();
        if (!IsFree)
            ExpeditionSceneDemolitionQueue.Get(Scene)?.AddToQueue(this);
        else if (await CanClear(fullClear: false))
            await Clear();
    }

    protected override Task ShowInteractionTooltip()
    {
        if (_canClear)
            return Task.CompletedTask;
        _canClear = true;
        if (_tooltip.Alive() == null)
        {
            _tooltip = ui.AddUI(new ExpeditionObstacleTooltip(), 0);
            _tooltip.OnClosed += () => OnTooltipClosed().Forget();
        }
        return _tooltip!.Show(this, data.GetCost(EnergySpent));
    }

    /// <summary>The player sees what to clear first, or hears that nobody gets here yet.</summary>
    async Task ShowWhyNot()
    {
        if (Hint is not { } hint)
            return;
        await hint.ShowEntities([this], showPath: false);
        if (hint.PathObstacle == null)
            ExpeditionAvatar.Get(Scene)?.MoveTo(Object.WorldPosition);
    }

    async Task OnTooltipClosed()
    {
        // The press that closed it may be a long one.
        while (WorldController.Touch != null)
            await 0f;
        await Grace;
        _canClear = _tooltip is { Shown: true };
    }

    ObstacleStance GetStance() => ObstacleStance.At(data.view.guid, new(Position.x / ExpeditionSceneGrid.DownScale, Position.y / ExpeditionSceneGrid.DownScale), isOneOfAKind);

    /// <summary>Each piece flies for itself, but of energy only a few.</summary>
    static IEnumerable<ItemStack> Split(ItemStack stack) =>
        stack.IsCurrency(CurrencyType.ExpeditionEnergy) ? stack.SplitItem(1, GlobalConfigs.Instance.expeditionEnergyData.energyDropStack) : stack.SplitByOne();
}
