using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.World;

namespace Corvane.Farm;

/// <summary>A field. A click opens the panel for sowing and harvesting.</summary>
/// <remarks>This part handles clicks, tooltips and speed-ups, and chooses the model of the soil. FarmEntityBehaviour.Crop.cs shows the crop.</remarks>
public sealed partial class FarmEntityBehaviour : ProductionEntityBehaviour
{
    static readonly string[] variations = ["", "2", "3", "4", "5"];

    /// <summary>The tooltips that show how long the crop still grows, and how much time the player has saved with compost.</summary>
    SpeedupTooltip? _tooltip;
    SpeedupProgressTooltip? _progressTooltip;

    public override RecipeHostFarm? Recipes => RecipesHost<RecipeHostFarm>();

    /// <summary>The model of the soil. It depends on the field's id, so that neighbours usually differ and a field always looks the same.</summary>
    protected override string MainView => Data.view.guid + variations[(int)SceneId % variations.Length];

    /// <summary>Whether the player can do anything in the field's panel: sow, harvest, or speed up the growing crop.</summary>
    public bool CanShowScreen => Recipes is { } host && (host.CanStart || host.Finished || ItemsMap.Instance.IsAvailable(host.data.speedupCost));

    public void ShowScreen()
    {
        if (CanShowScreen)
            ScreenController.Screen<FarmScreen>().Show(this).Forget();
        else
            ShowTooltip();
    }

    /// <summary>Shows how long the crop still grows. If the panel for fields is open, the tooltip stays until the panel closes it.</summary>
    public void ShowTooltip()
    {
        if (_tooltip.Alive() == null)
            _tooltip = ShowSpeedupTooltip(autoHide: !ScreenController.Instance.HasInStack<FarmScreen>());
    }

    public void CloseTooltips()
    {
        _tooltip.Alive()?.Close();
        _progressTooltip.DestroyObject();
        _tooltip = null;
    }

    protected override void OnTapBuilt() => ShowScreen();

    protected override void OnSingleSpeedup()
    {
        if (Recipes is not { IsEmpty: false, Finished: false } growing)
            PopUp(.2f);
        else if (_progressTooltip.Alive() is { } shown)
            shown.AddSpeedup();
        else
            _progressTooltip = SpeedupProgressTooltip.Show(this, growing, growing.data.speedupDuration);
    }

    /// <summary>Lets the player pay diamonds to finish the crop. Then selects the nearest growing field, which the player may want to finish, too.</summary>
    protected override async Task<bool> SpeedupFromTooltip()
    {
        bool isPaid = await base.SpeedupFromTooltip();
        if (!isPaid)
            return false;
        var next = GameScenePlayerMap.Get(Scene)!.PlayerEntities.OfType<FarmEntityBehaviour>()
            .Where(field => field != this && field.Recipes is { FinishTime.IsActive: true })
            .MinBy(field => Vector3.DistanceSquared(field.Object.Position, Object.Position));
        var screen = ScreenController.Instance.GetTopScreen<FarmScreen>();
        if (next == null)
            screen?.UpdateState(refresh: true);
        else if (screen != null)
            screen.ChangeEntity(next);
        else
            next.ShowScreen();
        return true;
    }

    /// <summary>Shows the right soil model, which depends on the field's id. The field had no id while the player was placing it.</summary>
    protected override void OnSetup()
    {
        ReplaceView(MainView).Forget();
        base.OnSetup();
    }
}
