/*
 * Checks that a search for a missing item also works when the player is away from the farm.
 * TravelFeature supplies another scene, the empty Island, under the name that the test loads. For
 * each case the test travels there, asks ItemFinderUtils for the building and expects to be at
 * home again with the matching screen on top.
 */
using Corvane.Spending;

namespace Corvane.Client.Tests;

public sealed class TravelTests : GameTests
{
    const string Elsewhere = "Elsewhere";

    /// <summary>Another scene has no fields and buildings. The game must not conclude that the player doesn't own any.</summary>
    [Fact]
    public void SearchForAnItemLeadsBackToTheFarmFirst()
    {
        (ItemStack Missing, Type Screen)[] cases =
        [
            (ItemStack.Item(GlobalConfigs.Instance.items.wheat!, 1), typeof(FarmScreen)),
            (ItemStack.Money(5), typeof(OrderBoardScreen))
        ];
        foreach (var (missing, screen) in cases)
        {
            App.Await(ScreenController.Instance.CloseAllScreens());
            // The search of the previous case ended at home, so each case has to leave again
            // before it starts.
            App.Await(WorldController.Instance!.LoadScene(sceneName: Elsewhere));
            Assert.False(WorldController.Instance.IsAtHome);
            App.Await(ItemFinderUtils.ShowBuilding(missing, needTap: true));
            App.Advance(1);
            Assert.Equal((true, screen), (WorldController.Instance.IsAtHome, ScreenController.Instance.Peek()!.GetType()));
        }
    }

    sealed class TravelFeature : Feature
    {
        /// <summary>
        /// The factory answers just for the name Elsewhere and returns null for other names.
        /// </summary>
        public override IEnumerable<IFeaturePart> Parts => [new SceneFactory(name => name == Elsewhere ? new Island() : null)];
    }

    sealed class Island : GameScene
    {
        public override RectF viewArea => new(0, 0, 20, 20);
        public override RectF VisibleArea => viewArea;
        public override WorldCameraSettings cameraSettings => new(4, 12, 6);

        protected override void AddWorldComponents() { }
    }
}
