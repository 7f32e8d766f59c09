namespace Corvane;

/// <summary>A tale: a branching story that the player advances with actions. It also contains objects and animations for the world.</summary>
/// <remarks>
/// Orders give the player <see cref="costItem"/> units, which pay for all actions except timed ones. Each action gives <see cref="rewardItem"/> units, and
/// these bring one chest of <see cref="rewards"/> after another. <see cref="TaleProgress"/> contains what the player has done.
/// </remarks>
public partial class TaleData : GraphContainer<TaleNodeData>, IHasPrerequisites
{
    // Texts and pictures:

    /// <summary>The text that is shown while the player doesn't meet the tale's requirements.</summary>
    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey lockDesc = new();

    /// <summary>The inscription of the tale, such as the words above a gate. The reward items uncover its letters.</summary>
    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey words = new();

    /// <summary>The character on the screen that shows what the player needs before the tale can start.</summary>
    public CharacterData? lockCharacter;

    /// <summary>The picture of the tale until it starts.</summary>
    public AssetReferenceSprite lockImage = new();

    /// <summary>The picture of the running tale.</summary>
    public AssetReferenceSprite bookImage = new();

    /// <summary>The text on the screen that appears when the tale is completed.</summary>
    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey completeDesc = new();

    /// <summary>The text about the last chest, on the same screen.</summary>
    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey completeAwardDesc = new();

    /// <summary>The picture of the last chest.</summary>
    public AssetReferenceSprite completeAwardImage = new();

    /// <summary>The picture on the screen that appears when the tale is completed.</summary>
    public AssetReferenceSprite completeImage = new();

    // Timed actions, which the player must complete before a deadline. The timepressGenerator below chooses their costs and time limits.

    /// <summary>The extra time that the player gets automatically, once for each timed action, after missing its deadline.</summary>
    public Duration extraTime = Duration.Minutes(2);

    /// <summary>The maximum number of timed actions at the same time, not counting the last chance. Further ones are skipped, and count as completed.</summary>
    public int maxActiveTimepressCount = 2;

    // The course of the tale, with its own items, scenarios and rewards:

    /// <summary>Whether the tale can start. If false, its objects aren't in the world, even for players who have completed it.</summary>
    public bool enabled;

    /// <summary>The number of experience points per <see cref="costItem"/>. Orders that give more experience also give more of these items.</summary>
    public int orderExpPerItem;

    /// <summary>The item with which the player pays for actions, except timed ones. Orders give it.</summary>
    public SpecialItemData? costItem;

    /// <summary>The item that actions give as a reward. The player's amount of it is the tale's progress, and is removed when the tale ends.</summary>
    public SpecialItemData? rewardItem;

    /// <summary>The scenario that plays when the tale is completed.</summary>
    public ScenarioData? finalScenario;

    /// <summary>The scenario that plays when the tale starts.</summary>
    public ScenarioData? startScenario;

    /// <summary>The chests that the player receives during the tale, in the order of the progress that they require.</summary>
    public ProgressReward[] rewards = [];

    /// <summary>The items that the player receives at the start of the tale.</summary>
    public ItemStack[] startTaleReward = [];

    // The conditions for starting the tale: the level or the tutorial, and in any case the other tale.

    /// <summary>The player level that unlocks the tale.</summary>
    public int level;

    /// <summary>A tutorial after which the tale is unlocked even at a lower player level.</summary>
    public TutorialId orTutorial;

    /// <summary>A tale that the player must complete first, or null.</summary>
    public TaleData? requiredTale;

    /// <summary>Chooses the cost of each timed action at random, and calculates its time limit.</summary>
    public TimepressActionGenerator timepressGenerator = new();

    public static IEnumerable<TaleData> AllEnabled => GameData.All<TaleData>().Where(tale => tale.enabled);

    public IEnumerable<TaleActionData> Actions => elements.OfType<TaleActionData>();
    public IEnumerable<DefaultTaleActionData> DefaultActions => elements.OfType<DefaultTaleActionData>();
    public IEnumerable<TaleEntityData> Entities => elements.OfType<TaleEntityData>();
    public IEnumerable<TaleAnimateData> Animators => elements.OfType<TaleAnimateData>();

    public LastChanceTaleActionData? LastChanceAction => elements.OfType<LastChanceTaleActionData>().FirstOrDefault();

    public FixedChest? LastReward => rewards.LastOrDefault()?.reward;

    /// <summary>The number of <see cref="rewardItem"/> units that the player must collect to receive the last chest.</summary>
    public int TotalRewardAmount => rewards.LastOrDefault()?.amount ?? 0;

    public override bool DrawElements => false; // Designers edit the parts of a tale as a graph, not as a list.

    /// <summary>Returns what the player still needs before the tale can start, or null.</summary>
    public Requirement? GetRequirement() => Requirement.LevelOrTutorial(level, orTutorial) + Requirement.Tale(requiredTale);

    /// <summary>A chest that the player receives during a tale for a certain progress.</summary>
    public class ProgressReward
    {
        /// <summary>The number of the tale's reward items that the player needs.</summary>
        public int amount;

        public FixedChest reward = null!;
    }
}
