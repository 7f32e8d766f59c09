namespace Corvane;

/// <summary>A journey whose goals form a graph.</summary>
public class ExpeditionData : GraphContainer<ExpeditionNode>, IHasPrerequisites
{
    /// <summary>The game follows it at all.</summary>
    public bool enabled;

    public ObjectAccessibility accessibility;

    /// <summary>Of an expedition that starts by itself. Zero: it has no end.</summary>
    public Duration duration = Duration.Days(1);

    /// <summary>Who walks the map for the player.</summary>
    public CharacterData? avatarCharacter;

    /// <summary>Of the player, for an expedition that starts by itself.</summary>
    public int level;

    /// <summary>The ways to its maps.</summary>
    public IEnumerable<ENodeSceneAccess> AllSceneNodes => elements.OfType<ENodeSceneAccess>().Where(node => node.scene is not null);

    public IEnumerable<ExpeditionSceneData> AllScenes => AllSceneNodes.Select(node => node.scene!);

    public override bool DrawElements => false;

    /// <summary>The map on which a scene is played. None for a scene of the farm and the town.</summary>
    public static ExpeditionSceneData? FindMap(ScenarioData scene) => GameData.All<ExpeditionData>()
        .FirstOrDefault(data => data.elements.OfType<ENodeQuest>().Any(quest => quest.startCutscene == scene || quest.completeCutscene == scene))?.AllScenes.FirstOrDefault();

    public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual);
}

/// <summary>How an expedition starts.</summary>
public enum ObjectAccessibility
{
    AutoStart = 0,

    /// <summary>Only together with its event.</summary>
    SpecialEvent = 1,
}
