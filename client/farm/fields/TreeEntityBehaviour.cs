using Corvane.Gui;
using Corvane.Gui.Farm;

namespace Corvane.Farm;

/// <summary>A fruit tree. It blossoms, bears fruit several times, and withers after the last harvest.</summary>
public sealed class TreeEntityBehaviour : ProductionEntityBehaviour
{
    readonly Growth _growth;

    /// <summary>Shows the stage of the tree's growth. Null for a withered tree, and before the model has loaded.</summary>
    SpriteProgressBehaviour? _progressBehaviour;

    public TreeEntityBehaviour() => _growth = new(() => Recipes, UpdateProgress);

    public override RecipeHostTree? Recipes => RecipesHost<RecipeHostTree>();

    public override void UpdateRecipes()
    {
        ReplaceView(Recipes is { IsDecayed: true } ? DecayView : MainView).Forget();
        UpdateProgress();
        _growth.Start();
    }

    protected override void OnDespawn()
    {
        _growth.Stop();
        base.OnDespawn();
    }

    /// <summary>Builds the tree. Loads the models of all stages first, so that a young tree never looks ripe.</summary>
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
            Foliage.PrepareTree(View.Model, ripe: false);
        UpdateProgress();
    }

    protected override void OnTapBuilt()
    {
        if (Recipes is { IsDecayed: true } or { Finished: true })
            ScreenController.Screen<TreeScreen>().Show(this).Forget();
        else
            ShowSpeedupTooltip();
    }

    /// <summary>Shows the current growth. Does nothing if the tree has withered, even while its old model is still visible.</summary>
    void UpdateProgress()
    {
        if (!IsCurrentView(DecayView))
            _progressBehaviour?.SetProgress(_growth.Progress);
    }

    /// <summary>The only recipe of the tree, or null if it has none.</summary>
    RecipeData? Fruit => (Data as ProductionBuildingData)?.recipes?.elements.FirstOrDefault();

    string DecayView => field ??= MainView + "Withered";
}
