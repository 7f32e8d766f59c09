/*
 * Follows one tuft of wild grass from growth to harvest, comparing three records of it: the
 * scene's entities, the grass state in the inventory data and the flags of the grid cell. The
 * tutorial that points at the grass runs before the cut.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the wild grass on the farm.</summary>
public sealed class GrassTests : GameTests
{
    static IReadOnlyCollection<GrassEntityBehaviour> Tufts => GameSceneGrass.Get()!.Entities;
    static HomeSceneGrid Grid => HomeSceneGrid.Get()!;

    [Fact]
    public void GrassGrowsIsCutAndMakesRoom()
    {
        Game.RestartLater(Duration.Minutes(3));
        App.Until(() => Tufts.Count > 0);
        var tuft = Tufts.First();
        // The cell is kept because it is checked again after the tuft is gone.
        var cell = MathUtils.Round(tuft.position);
        Assert.True(Grid.CellTest(cell, HomeSceneGrid.Flags.FarmGrass));
        // Exactly one tuft may have grown, under the same id in the scene and in the saved state.
        Assert.Equal([tuft.SceneId], Grass.InstanceReadonly.entities.Keys);

        AskForGrass();
        App.Click(WorldController.Instance!.WorldToScreenPos(tuft.Object.WorldPosition));
        App.Until(() => Grass.InstanceReadonly.entities.Count == 0);
        Assert.Empty(Tufts);
        Assert.True(Grid.CellTest(cell, HomeSceneGrid.Flags.FarmFree));
        Assert.Equal(tuft.Data.reward[0].amount, Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.grass));
    }

    /// <summary>Asks where to find grass. The player gets a message, and then an arrow that points at the grass.</summary>
    void AskForGrass()
    {
        // Not awaited, because the tutorial goes on only after the click on its message below.
        GameSceneGrass.Get()!.ShowGrassTutorial().Forget();
        App.Until(() => Top is MessageBoxPopup);
        App.Advance(1);
        App.Click(Top.Object.GetBelow<BlockButton>()!.Rect);
        App.Until(() => TutorialBehaviour.Instance.Arrows.Count > 0);
    }
}
