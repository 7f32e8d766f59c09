using Corvane.Gui.Events;
using Corvane.Kit;
using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>What tests look at and click in the game. All of this runs in the game's process.</summary>
static class Farm
{
    public static UIScreen? Top => ScreenController.Instance is { IsBusy: false } screens ? screens.Peek() : null;

    public static IEnumerable<FarmEntityBehaviour> Fields => All<FarmEntityBehaviour>();

    /// <summary>The lowest on the screen, where no counter can lie over it.</summary>
    public static FarmEntityBehaviour NearestField => Fields.MaxBy(soil => soil.position.X + soil.position.Y)!;

    /// <summary>The player's only one.</summary>
    public static FarmDecorEntityBehaviour? Decoration => All<FarmDecorEntityBehaviour>().SingleOrDefault();

    public static AnimalsEntityBehaviour Pen => All<AnimalsEntityBehaviour>().Single();

    public static FactoryEntityBehaviour Bakery => All<FactoryEntityBehaviour>().Single();

    public static ManufactureEntityBehaviour Mill => All<ManufactureEntityBehaviour>().Single();

    public static CityBuildingBehaviour Bureau => Home("bureau");

    /// <summary>The first that players buy.</summary>
    public static ExpansionBehaviour NewLand => Scene.PlayerMap.GetExpansion((ExpansionId)4)!;

    /// <summary>Cells with a road of the player's own.</summary>
    public static int Bricks => Scene.PlayerMap.RoadCells.Values.Count(road => road.RoadLvl == RoadLevel.Updated);

    /// <summary>Where no counter lies over it.</summary>
    public static GrassEntityBehaviour? Grass =>
        GameSceneGrass.Get()!.Entities.MinBy(tuft => Vector2.Distance(WorldController.Instance!.WorldToScreenPos(tuft.Object.WorldPosition), App.Window.Size / 2));

    public static CityBuildingBehaviour FirstHouse => Home("lilyHouse");

    /// <summary>In the district that opens last.</summary>
    public static CityBuildingBehaviour LastHouse => Home("oceanHouse");

    /// <summary>None when all are open.</summary>
    public static CityDistrictBehaviour? NextDistrict => Scene.PlayerCity.GetDistrict(CityDistrictBehaviour.NextDistrictId);

    /// <summary>The sign over it.</summary>
    public static Component? Scissors => NextDistrict?.Tooltip?.Object.GetBelow<Pin>();

    /// <summary>With what waits behind it.</summary>
    public static int BreadInOven => Bakery.Recipes!.SnapState().queue.Count(entry => entry?.recipeData != null);

    public static CitySlotBehaviour OrderBoard => Scene.PlayerCity.GetSlot(CityData.Instance.AllSlots.First(place => place.SlotData is CityBuildingSlotData { buildingType: CityBuildingType.Orderboard }).sceneId)!;

    public static Component? SpeedupButton => Scene.UI.Object.GetBelow<SpeedupTooltip>()?.Button;

    /// <summary>The open screen was seen for long enough to be meant by a click.</summary>
    public static bool TakesClicks => Top is { } screen && App.Pointers.TakesClicks(screen.Object);

    /// <summary>The first that does something.</summary>
    public static Component? MainButton => Parts<BlockButton>().FirstOrDefault(button => button.Interactable);

    /// <summary>The note of the first order that can be handed in.</summary>
    public static Component? ReadyOrder => Parts<OrderItemView>().ElementAtOrDefault(Array.FindIndex(Orderboard.InstanceReadonly.orders, order => order is { IsCooldown: false, CanComplete: true }));

    /// <summary>The truck may still be out.</summary>
    public static Component? DeliverButton => Top is OrderBoardScreen { CollectButton: { Interactable: true } button } ? button : null;

    /// <summary>Says yes to a question of the store.</summary>
    public static Component? PayButton => App.Scenes.Persistent.All<BlockButton>().ToArray().FirstOrDefault(button => button.Tone == Tone.Leaf);

    /// <summary>A scene is being played.</summary>
    public static bool IsStage => MainScreen.Instance!.InState(MainScreen.StateType.Letterbox);

    /// <summary>It takes clicks and keys, which it doesn't at first.</summary>
    public static bool IsStageOpen => IsStage && !ScreenController.Instance.Locked;

    /// <summary>Nothing is open but the counters, and nothing flies to them.</summary>
    public static bool IsQuiet => Top is MainScreen && !IsStage && !DropSystem.Active && !LoadingScreen.Instance.Object.Active;

    /// <summary>Whoever knows the game knows its season and its newspaper, too. True when nobody wants to tell of them any more, or a chest waits.</summary>
    public static bool HasReadNews()
    {
        if (SeasonPass.InstanceReadonly.IsActive && !SeasonPassIntroTutorial.Completed)
            TutorialSystem.Skip(TutorialId.SeasonPassIntroTutorial);
        if (Top is SeasonPassStartEventScreen or ArticlesScreen)
            Top.Close();
        return Top is ChestScreen || IsQuiet && !AutoScreenSystem.InProgress && (!SeasonPass.InstanceReadonly.IsActive || SeasonPassIntroTutorial.Completed);
    }

    /// <summary>Where the tutorial wants a click, or along which way a drag. Nowhere while it leads the player to the next thing.</summary>
    public static IEnumerable<Vector2> AskedFor => TutorialBehaviour.Instance switch
    {
        { WaitsForAnyTap: true } => [App.Window.Size * new Vector2(.2f, .4f)],
        { Hands: [var hand, ..] } => hand.ScreenPath,
        { Arrows: [{ Target: { } target }, ..] } => [target.HasRect ? target.Rect.ScreenAt(.5f, .5f) : WorldController.Instance!.WorldToScreenPos(target.WorldPosition)],
        _ when Top is GDPRScreen or LevelUpScreen or AwardsScreen => [Parts<BlockButton>().Last().Rect.ScreenAt(.5f, .5f)],
        _ => [],
    };

    /// <summary>Players would drag the land until they see the place.</summary>
    public static Vector3 LookAt(EntityBehaviour place)
    {
        var middle = place.Object.WorldPosition + place.ui.CenterOffset;
        WorldController.Instance!.CameraController.SetCameraPosition(middle);
        return middle;
    }

    public static Quality.QualityLevel Draw(Quality.QualityLevel level)
    {
        Quality.SetQuality(level);
        return level;
    }

    /// <summary>The first such part of the open screen.</summary>
    public static T? Part<T>() where T : Component => Parts<T>().FirstOrDefault();

    public static IEnumerable<T> Parts<T>() where T : Component => Top is { } screen ? [.. screen.Object.AllBelow<T>()] : [];

    static CityBuildingBehaviour Home(string name) => Scene.PlayerCity.GetSlots<CityBuildingBehaviour>().Single(building => building.sceneSlot.name == name);

    static HomeScene Scene => WorldController.Instance!.Home!;

    static IEnumerable<T> All<T>() => Scene.PlayerMap.PlayerEntities.OfType<T>();
}
