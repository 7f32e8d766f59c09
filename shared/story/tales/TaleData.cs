namespace Corvane;

/// <summary>A story chapter that the player moves on: a graph of actions, and of what the world shows meanwhile.</summary>
public class TaleData : GraphContainer<TaleNodeData>, IHasPrerequisites
{
    /// <summary>Says what is missing while the tale is locked.</summary>
    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey lockDesc = new();

    /// <summary>Stand over its gate. Whatever is done for the tale uncovers some of their letters.</summary>
    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey words = new();

    public CharacterData? lockCharacter;
    public AssetReferenceSprite lockImage = new();
    public AssetReferenceSprite bookImage = new();

    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey completeDesc = new();

    [KeyGeneration("[type].[name].[fieldName]")]
    public Lkey completeAwardDesc = new();

    public AssetReferenceSprite completeAwardImage = new();
    public AssetReferenceSprite completeImage = new();

    /// <summary>Added once to a timed action whose time ran out.</summary>
    public Duration extraTime = Duration.Minutes(2);

    /// <summary>So many timed actions run at once. Those that come on top are passed over.</summary>
    public int maxActiveTimepressCount = 2;

    /// <summary>Offered at all.</summary>
    public bool enabled;

    /// <summary>So much experience in an order brings one of <see cref="costItem"/>.</summary>
    public int orderExpPerItem;

    /// <summary>What paid actions cost. Orders bring it.</summary>
    public SpecialItemData? costItem;

    /// <summary>What actions give. Its count is the progress of the tale, and at the end the player gives all of it back.</summary>
    public SpecialItemData? rewardItem;

    public ScenarioData? finalScenario;
    public ScenarioData? startScenario;

    /// <summary>In the order in which they are reached.</summary>
    public ProgressReward[] rewards = [];

    public ItemStack[] startTaleReward = [];

    /// <summary>Of the player, at least.</summary>
    public int level;

    /// <summary>Opens the tale at lower levels, too.</summary>
    public TutorialId orTutorial;

    /// <summary>Must be told first.</summary>
    public TaleData? requiredTale;

    public TimepressActionGenerator timepressGenerator = new();

    public static IEnumerable<TaleData> AllEnabled => GameData.All<TaleData>().Where(tale => tale.enabled);

    public IEnumerable<TaleActionData> Actions => elements.OfType<TaleActionData>();
    public IEnumerable<DefaultTaleActionData> DefaultActions => elements.OfType<DefaultTaleActionData>();
    public IEnumerable<TaleEntityData> Entities => elements.OfType<TaleEntityData>();
    public IEnumerable<TaleAnimateData> Animators => elements.OfType<TaleAnimateData>();

    public LastChanceTaleActionData? LastChanceAction => elements.OfType<LastChanceTaleActionData>().FirstOrDefault();

    public FixedChest? LastReward => rewards.LastOrDefault()?.reward;

    /// <summary>Of the reward item, for the last reward.</summary>
    public int TotalRewardAmount => rewards.LastOrDefault()?.amount ?? 0;

    public override bool DrawElements => false;

    public Requirement? GetRequirement() => Requirement.LevelOrTutorial(level, orTutorial) + Requirement.Tale(requiredTale);

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        foreach (var item in new[] { costItem, rewardItem })
        {
            if (item is null)
                continue;
            context.AddUsage(ItemStack.SpecialItem(item, 1), this, level, required: true);
            context.AddUsage(ItemStack.SpecialItem(item, 1), this, level, required: false);
        }
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        // Named, but not written yet.
        if (!enabled && elements.Length == 0)
            return;
        if (costItem is null)
            Error("Не задан айтем цены");
        if (rewardItem is null)
            Error("Не задан айтем награды");
        if (rewards.Length == 0)
            Error("Не задана награда");
        if (rewards.Select((reward, index) => reward.amount <= (index == 0 ? -1 : rewards[index - 1].amount)).Any(falls => falls))
            Error("Прогресс наград должен возрастать");
        if (elements.OfType<LastChanceTaleActionData>().Count() > 1)
            Error($"Добавлено больше одного задания типа {nameof(LastChanceTaleActionData)}");

        void Error(string message) => result.LogError(message, Validation.Flags.Default);
    }

    /// <summary>A chest for those who have gathered so much.</summary>
    public class ProgressReward
    {
        /// <summary>Of the tale's reward item.</summary>
        public int amount;

        public FixedChest reward = null!;
    }
}
