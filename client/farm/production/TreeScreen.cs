using Corvane.Farm;
using Corvane.Tutorials;

namespace Corvane.Gui.Farm;

/// <summary>The panel for trees. It offers a basket for ripe fruit, and compost and a saw for withered trees.</summary>
public sealed class TreeScreen : WorldToolScreen<TreeEntityBehaviour>
{
    /// <summary>The trees on which a tool was used since the screen was last activated. A tool is used on each tree only once.</summary>
    readonly HashSet<TreeEntityBehaviour> _appliedEntities = [];

    /// <summary>Whether the selected tree had ripe fruit when it was selected, so that the panel offers the basket.</summary>
    bool _collectMode;

    /// <summary>True for the basket. A press on a withered tree only selects it.</summary>
    protected override bool WorksOnPress => _collectMode;

    /// <summary>False until a tool was used on the selected tree, because it is first meant for this one.</summary>
    protected override bool CanBeginAnywhere => _appliedEntities.Contains(Entity);

    public override async Task Setup(TreeEntityBehaviour tree)
    {
        await base.Setup(tree);
        if (tree.Recipes is { Finished: true })
            TreeTutorial.StartCollect().Forget();
        else if (tree.Recipes is { CanRestore: true })
            TreeTutorial.StartRestore().Forget();
    }

    protected internal override Task OnActivate(bool push)
    {
        _appliedEntities.Clear();
        return base.OnActivate(push);
    }

    protected override bool TryBeginUse(TreeEntityBehaviour tree) => _appliedEntities.Add(tree);
    protected override bool CanSelect(TreeEntityBehaviour tree) => tree == Entity || tree.Recipes is { IsDecayed: true } or { Finished: true };
    protected override void SelectEntity() => _collectMode = Entity.Recipes is { Finished: true };

    protected override void OnRefresh()
    {
        var host = Entity.IsDestroyed ? null : Entity.Recipes;
        if (host == null)
            Close();
        else if (_collectMode && host.Finished)
            SetTools([new CollectTreeItemProductionTool(host.data.collectTool!)]);
        else if (!_collectMode && host.IsDecayed)
            SetTools([new RestoreTreeTool(host.data.restoreTool!, Entity), new ChopTreeTool(host.data.chopTool!, Entity)]);
        // Otherwise, the tools stay the same. For example, the player can go on with other trees when the selected one has been harvested.
    }
}
