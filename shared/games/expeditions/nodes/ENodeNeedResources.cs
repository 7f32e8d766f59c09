namespace Corvane;

/// <summary>A goal for which the player pays items at an object on the map, in one or more steps.</summary>
/// <remarks>There are two kinds of goals: to build something, such as a bridge, and to produce the same thing again and again in a workshop.</remarks>
public class ENodeNeedResources : ExpeditionNode, IExpeditionItemProducer, IExpeditionItemConsumer
{
    /// <summary>The object on the map at which the player pays.</summary>
    public SceneIdRef sceneRef;

    /// <summary>What the goal yields for other goals of the expedition, such as a lamp. Null or empty if it yields nothing.</summary>
    public ExpeditionItem? item;

    /// <summary>The steps in their order. A workshop has a single one, which it repeats.</summary>
    public ENodeResourceStep[] steps = [];

    /// <summary>How many times a workshop can produce something. 0 if each step is paid only once.</summary>
    public int repeatCount;

    public NeedResourcesLogic logic;
    public NeedResourcesSkin skin;

    /// <summary>The maximum number of steps that are paid but not collected yet. One of them runs at a time.</summary>
    public int craftSlotCount = 1;

    /// <summary>The number of times that the player pays: once for each step of a building, or <see cref="repeatCount"/> times in a workshop.</summary>
    public int StepCount => Math.Max(steps.Length, repeatCount);

    /// <summary>The progress that players see. Several different steps count as one, because together they complete a single building.</summary>
    public override int Total => repeatCount == 0 ? 1 : repeatCount;
    public override bool ShowProgress => logic == NeedResourcesLogic.Craft;
    public override Type ProgressType => typeof(ENodeNeedResourcesProgress);

    ExpeditionItem? IExpeditionItemProducer.ExpeditionItem => item;

    /// <summary>Returns what the player pays and gets at one of the <see cref="StepCount"/> payments. The last step is repeated.</summary>
    public ENodeResourceStep GetStep(int index) => steps[Math.Clamp(index, 0, steps.Length - 1)];

    public IEnumerable<SceneIdRef> GetHintTargets() => [sceneRef];

    public IEnumerable<ItemStack> GetAllItems() => steps.SelectMany(step => step.resources);

    /// <summary>Returns how many of an item the player still has to pay. The amount of <paramref name="stack"/> doesn't matter.</summary>
    public int GetRemainingCount(ExpeditionNodeProgress? progress, ItemStack stack)
    {
        int paidSteps = (progress as ENodeNeedResourcesProgress)?.ConsumedSteps ?? 0;
        int count = 0;
        for (int i = paidSteps; i < StepCount; i++)
            foreach (var resource in GetStep(i).resources)
                if (resource == stack) // This operator ignores the amounts.
                    count += resource.amount;
        return count;
    }

    /// <summary>Returns an error if there are no steps, or several in a workshop.</summary>
    /// <remarks>The errors are written for the game designers, in their language.</remarks>
    public override bool Validate(out string? error)
    {
        if (steps.Length == 0)
            return Fail("Не добавлены шаги", out error);
        if (logic == NeedResourcesLogic.Craft && steps.Length > 1)
            return Fail($"Для логики {logic} можно добавить только один шаг", out error);
        return base.Validate(out error);
    }

    /// <summary>The names of the two kinds of goals. Not used at present.</summary>
    public static readonly LkeyCollection<NeedResourcesLogic> buildKeys = new()
    {
        { NeedResourcesLogic.Build, "Build" },
        { NeedResourcesLogic.Craft, "Craft" }
    };
}

/// <summary>Something that the player pays for once, or again and again in a workshop.</summary>
public class ENodeResourceStep
{
    public ItemStack[] resources = [];
    public ItemStack[] rewards = [];

    /// <summary>The time that the step takes after the player has paid. Zero if it is finished at once.</summary>
    public Duration duration;
}

public enum NeedResourcesLogic
{
    /// <summary>The player builds or repairs the object on the map.</summary>
    Build = 0,

    /// <summary>The object is a workshop in which the player produces something.</summary>
    Craft = 1,
}

/// <summary>The kind of window that opens when the player clicks the object on the map. Tooltip has the same effect as DefaultScreen.</summary>
public enum NeedResourcesSkin
{
    DefaultScreen = 0,
    Tooltip = 1,
    CraftScreen = 2,
}
