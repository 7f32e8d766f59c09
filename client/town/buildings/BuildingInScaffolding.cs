using Corvane.World;

namespace Corvane.Town;

/// <summary>The new building inside its scaffolding. Visible from the end of the construction time until the player finishes the upgrade.</summary>
sealed class BuildingInScaffolding
{
    bool _isLoading;

    /// <summary>The building, or null if it isn't visible. It belongs to the scaffolding and is destroyed with it.</summary>
    public EntityView? View { get => field.Alive(); private set; }

    /// <summary>Shows the building, unless it is already there or loading.</summary>
    public async Task Show(string model, SceneObject scaffolding)
    {
        if (_isLoading || View != null)
            return;
        _isLoading = true;
        using var end = new Finally(() => _isLoading = false);
        // Null if the scaffolding was replaced in the meantime.
        var building = await App.Assets.BuildAsync(model, scaffolding);
        if (building == null)
            return;
        var view = scaffolding.AddChild(new EntityView(building));
        view.UpdateViewOnConstruct(true);
        View = view;
    }
}
