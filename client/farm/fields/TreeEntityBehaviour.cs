using Corvane.Gui;
using Corvane.Gui.Farm;

namespace Corvane.Farm;

/// <summary>A fruit tree: it blossoms, its fruit ripens, and after its last harvest it withers.</summary>
public sealed class TreeEntityBehaviour : ProductionEntityBehaviour
{
    readonly Growth _growth;

    /// <summary>Null on a withered tree.</summary>
    SpriteProgressBehaviour? _progressBehaviour;

    public TreeEntityBehaviour() => _growth = new(() => Recipes, UpdateProgress);

    public override RecipeHostTree? Recipes => RecipesHost<RecipeHostTree>();

    public override void UpdateRecipes()
    {
        ReplaceView(Recipes is { IsDecayed: true } ? DecayView : MainView).Forget();
        UpdateProgress();
        _growth.Follow();
    }

    protected override void OnDespawn()
    {
        _growth.Stop();
        base.OnDespawn();
    }

    /// <summary>All stages are there before the tree is seen: it must not look ripe until its blossom is loaded.</summary>
    protected override async Task<SceneObject> BuildModel(string reference)
    {
        if (reference != MainView || Fruit is not { progressView.guid: { Length: > 0 } growing })
            return await base.BuildModel(reference);
        Model[] stages = await Task.WhenAll(new[] { growing + "1", growing + "2", reference }.Select(App.Assets.LoadAsync<Model>));
        var tree = stages[^1].Build();
        tree.Add(new SpriteProgressBehaviour(tree.GetBelow<MeshRenderer>()!, stages));
        return tree;
    }

    protected override void OnReplaceView()
    {
        _progressBehaviour = View!.Model.GetBelow<SpriteProgressBehaviour>();
        if (_progressBehaviour == null)
            Foliage.DressTree(View.Model, ripe: false);
        UpdateProgress();
    }

    protected override void OnTapBuilt()
    {
        if (Recipes is { IsDecayed: true } or { Finished: true })
            ScreenController.Screen<TreeScreen>().Show(this).Forget();
        else
            ShowSpeedupTooltip();
    }

    /// <summary>While a withered look is on its way, the old one stays as it is.</summary>
    void UpdateProgress()
    {
        if (!IsCurrentView(DecayView))
            _progressBehaviour?.SetProgress(_growth.Progress);
    }

    /// <summary>The one thing that it bears.</summary>
    RecipeData? Fruit => (Data as ProductionBuildingData)?.recipes?.elements.FirstOrDefault();

    string DecayView => field ??= MainView + "Withered";
}
