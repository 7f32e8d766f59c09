/*
 * Follows one tree from growth to removal, then checks clicks on a tree partly hidden by a bakery.
 * The first test jumps to chosen moments, reads the mesh name of the tree's model, and drags tools
 * from the tree's screen onto the tree. Both tests find the tree with Single, so the player's map
 * must hold exactly one.
 */
namespace Corvane.Client.Tests;

/// <summary>Tests how trees grow, and where they accept clicks.</summary>
public sealed class TreeTests : FarmGameTests
{
    [Fact]
    public void ATreeBlossomsBearsGreenFruitThatRipensAndCanBeCutDownAfterItsLastHarvest()
    {
        var tree = Scene.PlayerMap.PlayerEntities.OfType<TreeEntityBehaviour>().Single();
        for (int harvest = 0; harvest < tree.Recipes!.data.totalHarvestingBeforeDecay; harvest++)
        {
            // Read again in each round, because after a harvest the times of the previous growth
            // are over.
            var (start, finish) = (tree.Recipes.Start, tree.Recipes.FinishTime);
            Assert.Equal("appleTreeGrowing1", LookAt(start + (finish - start) * .4f));
            Assert.Equal("appleTreeGrowing2", LookAt(start + (finish - start) * .6f));
            // The ripe model must not appear early: three seconds before the finish, the tree
            // still looks as it did at 60% of the time.
            Assert.Equal("appleTreeGrowing2", LookAt(finish - Duration.Seconds(3)));
            Assert.Equal("appleTree", LookAt(finish));
            StartedGame.Exchange(() => Use(tool: 0), price: [], reward: GetHarvest(tree));
        }
        // The last harvest alone makes the tree wither, so the clock isn't moved forward here.
        Assert.Equal("appleTreeWithered", LookAt(GameTime.time));
        Use(tool: 1);
        Assert.True(tree.IsDestroyed);
        Assert.Null(Scene.PlayerMap.GetEntity(tree.position));

        void Use(int tool)
        {
            // The click must open the TreeScreen first, because the drag starts at a tool on it.
            ClickAndWait(tree);
            App.Drag(1, [App.Center(((TreeScreen)ScreenController.Instance.Peek()!).Tools.ElementAt(tool).Rect), GetScreenPosition(tree)]);
            App.Advance(1.5f);
        }

        string LookAt(Timestamp time)
        {
            Game.GoTo(time);
            App.Advance(1.5f);
            return tree.View!.Model.GetBelow<MeshRenderer>()!.Mesh!.Name;
        }
    }

    /// <summary>A bakery stands in front of the tree. Its roof slopes, so a part of the tree is visible beside the roof and must accept clicks.</summary>
    [Fact]
    public void TreeAcceptsClicksBesideTheRoofInFrontOfIt()
    {
        Game.BuildBakery();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        var seen = TutorialTargets.GetArea(Scene.PlayerMap.PlayerEntities.OfType<TreeEntityBehaviour>().Single());
        Assert.IsType<TreeEntityBehaviour>(Scene.RaycastTap(seen.Min + seen.Size * new Vector2(.4f, .65f)));
    }
}
