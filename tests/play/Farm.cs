using Corvane.Gui.Events;
using Corvane.Kit;
using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Finds the objects in the game that tests examine or click. This code runs in the game's process, not in the test's.</summary>
static class Farm
{
    public static UIScreen? Top => ScreenController.Instance is { IsBusy: false } screens ? screens.Peek() : null;

    public static IEnumerable<FarmEntityBehaviour> Fields => All<FarmEntityBehaviour>();

    /// <summary>The field that is lowest in the window, so that the counters of the main screen don't cover it.</summary>
    public static FarmEntityBehaviour NearestField => Fields.MaxBy(soil => soil.position.X + soil.position.Y)!;

    /// <summary>The only decoration on the player's farm, or null if there is none.</summary>
    public static FarmDecorEntityBehaviour? Decoration => All<FarmDecorEntityBehaviour>().SingleOrDefault();

    public static AnimalsEntityBehaviour Pen => All<AnimalsEntityBehaviour>().Single();

    public static FactoryEntityBehaviour Bakery => All<FactoryEntityBehaviour>().Single();

    public static ManufactureEntityBehaviour Mill => All<ManufactureEntityBehaviour>().Single();

    public static CityBuildingBehaviour Bureau => Home("bureau");

    /// <summary>One of the first pieces of land that players can buy.</summary>
    public static ExpansionBehaviour NewLand => Scene.PlayerMap.GetExpansion((ExpansionId)4)!;

    /// <summary>The number of cells on which the player has built a brick road.</summary>
    public static int Bricks => Scene.PlayerMap.RoadCells.Values.Count(road => road.RoadLvl == RoadLevel.Updated);

    /// <summary>The grass nearest to the centre of the window, so that the counters of the main screen don't cover it. Null if there is no grass.</summary>
    public static GrassEntityBehaviour? Grass =>
        GameSceneGrass.Get()!.Entities.MinBy(tuft =>
            Vector2.Distance(WorldController.Instance!.WorldToScreenPos(tuft.Object.WorldPosition), App.Window.Size / 2));

    public static CityBuildingBehaviour FirstHouse => Home("lilyHouse");

    /// <summary>A house in the district that is unlocked last.</summary>
    public static CityBuildingBehaviour LastHouse => Home("oceanHouse");

    /// <summary>The district that the player can unlock next, or null if all are unlocked.</summary>
    public static CityDistrictBehaviour? NextDistrict => Scene.PlayerCity.GetDistrict(CityDistrictBehaviour.NextDistrictId);

    /// <summary>The sign above <see cref="NextDistrict"/>. A click on it opens the district's screen.</summary>
    public static Component? DistrictSign => NextDistrict?.Tooltip?.Object.GetBelow<Pin>();

    /// <summary>The number of breads in production, including those in the queue.</summary>
    public static int BreadInOven => Bakery.Recipes!.SnapState().queue.Count(entry => entry?.recipeData != null);

    public static CitySlotBehaviour OrderBoard =>
        Scene.PlayerCity.GetSlot(
            CityData.Instance.AllSlots.First(lot => lot.SlotData is CityBuildingSlotData { buildingType: CityBuildingType.Orderboard }).sceneId)!;

    public static Component? SpeedupButton => Scene.UI.Object.GetBelow<SpeedupTooltip>()?.Button;

    /// <summary>Whether the open screen accepts clicks already. At first it ignores them, because the player can't have seen it yet.</summary>
    public static bool TakesClicks => Top is { } screen && App.Pointers.TakesClicks(screen.Object);

    /// <summary>The first enabled button of the open screen.</summary>
    public static Component? MainButton => Parts<BlockButton>().FirstOrDefault(button => button.Interactable);

    /// <summary>The first order on the board for which the player has all items.</summary>
    public static Component? ReadyOrder =>
        Parts<OrderItemView>()
            .ElementAtOrDefault(Array.FindIndex(Orderboard.InstanceReadonly.orders, order => order is { IsCooldown: false, CanComplete: true }));

    /// <summary>The button that completes an order. Null while it is disabled, because the scooter is still on its way.</summary>
    public static Component? DeliverButton => Top is OrderBoardScreen { CollectButton: { Interactable: true } button } ? button : null;

    /// <summary>The button that confirms a purchase for real money.</summary>
    public static Component? PayButton => App.Scenes.Persistent.All<BlockButton>().ToArray().FirstOrDefault(button => button.Tone == Tone.Leaf);

    /// <summary>Whether a scenario is playing between black bars.</summary>
    public static bool IsScenarioRunning => MainScreen.Instance!.InState(MainScreen.StateType.Letterbox);

    /// <summary>Whether a scenario is playing between black bars and already accepts clicks and keys.</summary>
    public static bool IsScenarioReady => IsScenarioRunning && !ScreenController.Instance.Locked;

    /// <summary>Whether only the main screen is open, and no rewards are flying to its counters. A tutorial may still be running.</summary>
    public static bool IsIdle => Top is MainScreen && !IsScenarioRunning && !DropSystem.Active && !LoadingScreen.Instance.Object.Active;

    /// <summary>Skips the season's tutorial, and closes the screens with news that open automatically after the start of the game.</summary>
    /// <returns>True if no more screens will open automatically, or if the screen of a chest is open, which the test itself must close.</returns>
    public static bool CloseNews()
    {
        if (SeasonPass.InstanceReadonly.IsActive && !SeasonPassIntroTutorial.Completed)
            TutorialSystem.Skip(TutorialId.SeasonPassIntroTutorial);
        if (Top is SeasonPassStartEventScreen or ArticlesScreen)
            Top.Close();
        return Top is ChestScreen || IsIdle && !AutoScreenSystem.InProgress && (!SeasonPass.InstanceReadonly.IsActive || SeasonPassIntroTutorial.Completed);
    }

    /// <summary>The position that the tutorial asks the player to click, or the path of a drag. Empty if it asks for nothing at the moment.</summary>
    public static IEnumerable<Vector2> TutorialPath => TutorialBehaviour.Instance switch
    {
        { WaitsForAnyTap: true } => [App.Window.Size * new Vector2(.2f, .4f)],
        { Hands: [var hand, ..] } => hand.ScreenPath,
        { Arrows: [{ Target: { } target }, ..] } =>
            [target.HasRect ? target.Rect.ScreenAt(.5f, .5f) : WorldController.Instance!.WorldToScreenPos(target.WorldPosition)],
        _ when Top is GDPRScreen or LevelUpScreen or AwardsScreen => [Parts<BlockButton>().Last().Rect.ScreenAt(.5f, .5f)],
        _ => [],
    };

    /// <summary>Moves the camera to an entity and returns the entity's position. A player would drag the land instead.</summary>
    public static Vector3 LookAt(EntityBehaviour entity)
    {
        var middle = entity.Object.WorldPosition + entity.ui.CenterOffset;
        WorldController.Instance!.CameraController.SetCameraPosition(middle);
        return middle;
    }

    public static Quality.QualityLevel Draw(Quality.QualityLevel level)
    {
        Quality.SetQuality(level);
        return level;
    }

    /// <summary>Returns the first component of this type on the open screen, or null.</summary>
    public static T? Part<T>() where T : Component => Parts<T>().FirstOrDefault();

    public static IEnumerable<T> Parts<T>() where T : Component => Top is { } screen ? [.. screen.Object.AllBelow<T>()] : [];

    static CityBuildingBehaviour Home(string name) => Scene.PlayerCity.GetSlots<CityBuildingBehaviour>().Single(building => building.sceneSlot.name == name);

    static HomeScene Scene => WorldController.Instance!.Home!;

    static IEnumerable<T> All<T>() => Scene.PlayerMap.PlayerEntities.OfType<T>();
}
