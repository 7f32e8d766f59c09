using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Finds the objects on the farm that tests examine or click. This code runs in the game's process, not in the test's.</summary>
static class Farm
{
    /// <summary>One of the first pieces of land that players can buy.</summary>
    const ExpansionId FirstLand = (ExpansionId)4;

    public static IEnumerable<FarmEntityBehaviour> Fields => All<FarmEntityBehaviour>();

    /// <summary>The field that is lowest in the window, so that the counters of the main screen don't cover it.</summary>
    public static FarmEntityBehaviour NearestField => Fields.MaxBy(soil => soil.position.X + soil.position.Y)!;

    /// <summary>The only decoration on the player's farm, or null if there is none.</summary>
    public static FarmDecorEntityBehaviour? Decoration => All<FarmDecorEntityBehaviour>().SingleOrDefault();

    public static AnimalsEntityBehaviour Pen => All<AnimalsEntityBehaviour>().Single();

    public static FactoryEntityBehaviour Bakery => All<FactoryEntityBehaviour>().Single();

    /// <summary>The number of breads in production, including those in the queue.</summary>
    public static int BreadInOven => Bakery.Recipes!.SnapState().queue.Count(entry => entry?.recipeData != null);

    public static ManufactureEntityBehaviour Mill => All<ManufactureEntityBehaviour>().Single();

    public static ExpansionBehaviour NewLand => Map.GetExpansion(FirstLand)!;

    public static bool HasFieldOnNewLand => Fields.Any(soil => NewLand.Contains(soil.position));

    /// <summary>The second tile in the tray of the road editor. It chooses brick roads.</summary>
    public static Component BrickRoadTile => MainScreen.Instance!.EditRoadTool.KindTiles[1];

    /// <summary>The number of cells on which the player has built a brick road.</summary>
    public static int Bricks => Map.RoadCells.Values.Count(road => road.RoadLvl == RoadLevel.Updated);

    /// <summary>The grass nearest to the centre of the window, so that the counters of the main screen don't cover it. Null if there is no grass.</summary>
    public static GrassEntityBehaviour? Grass =>
        GameSceneGrass.Get()!.Entities.MinBy(tuft =>
            Vector2.Distance(WorldController.Instance!.WorldToScreenPos(tuft.Object.WorldPosition), App.Window.Size / 2));

    /// <summary>The button that speeds up the selected field or building with diamonds, or null if nothing is selected.</summary>
    public static Component? SpeedupButton => WorldController.Instance!.Home!.UI.Object.GetBelow<SpeedupTooltip>()?.Button;

    /// <summary>Moves the camera to an object on the farm or in the town. A player would drag the land instead.</summary>
    public static void LookAt(EntityBehaviour entity) =>
        WorldController.Instance!.CameraController.SetCameraPosition(entity.Object.WorldPosition + entity.ui.CenterOffset);

    static GameScenePlayerMap Map => WorldController.Instance!.Home!.PlayerMap;

    static IEnumerable<T> All<T>() => Map.PlayerEntities.OfType<T>();
}
