namespace Corvane;

/// <summary>An expedition. Its goals form a graph, in which each goal becomes available when its parents are completed.</summary>
public class ExpeditionData : GraphContainer<ExpeditionNode>, IHasPrerequisites
{
    /// <summary>Whether the expedition is part of the game. The client ignores disabled ones.</summary>
    public bool enabled;

    public ObjectAccessibility accessibility;

    /// <summary>The duration of an expedition that starts automatically. Zero if it has no end.</summary>
    public Duration duration = Duration.Days(1);

    /// <summary>The character who represents the player on the map.</summary>
    public CharacterData? avatarCharacter;

    /// <summary>The minimum player level for an expedition that starts automatically. For the others, the requirements of their event apply instead.</summary>
    public int level;

    /// <summary>The goals that give the player access to the expedition's maps.</summary>
    public IEnumerable<ENodeSceneAccess> AllSceneNodes => elements.OfType<ENodeSceneAccess>().Where(node => node.scene is not null);

    /// <summary>The expedition's maps. Code that needs a single map uses the first one, because all expeditions of the game have exactly one.</summary>
    public IEnumerable<ExpeditionSceneData> AllScenes => AllSceneNodes.Select(node => node.scene!);

    /// <summary>The goals for which the player builds the landmarks of the map, such as beacons, in the order of the journey.</summary>
    public IEnumerable<ENodeNeedResources> LandmarkNodes
    {
        get
        {
            SceneId[] landmarks = AllScenes.First().landmarks;
            // These goals are numbered in the order of the journey.
            return elements.OfType<ENodeNeedResources>().Where(node => landmarks.Contains(node.sceneRef.id)).OrderBy(node => node.fileId);
        }
    }

    public override bool DrawElements => false; // Designers edit the goals as a graph, not as a list.

    /// <summary>Returns the expedition's map on which a scenario plays, or null if the scenario plays on the farm or in the town.</summary>
    public static ExpeditionSceneData? FindMap(ScenarioData scenario) => GameData.All<ExpeditionData>()
        .FirstOrDefault(data => data.elements.OfType<ENodeQuest>().Any(quest => quest.startCutscene == scenario || quest.completeCutscene == scenario))
        ?.AllScenes.FirstOrDefault();

    /// <summary>Returns the required player level if the player hasn't reached it yet, otherwise null.</summary>
    public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual);
}

/// <summary>The way in which an expedition starts.</summary>
public enum ObjectAccessibility
{
    AutoStart = 0,

    /// <summary>The expedition starts and ends together with its event.</summary>
    SpecialEvent = 1,
}
