namespace Corvane;

/// <summary>A goal for which the player pays items at an object on the map, in one or more steps.</summary>
/// <remarks>
/// <para>A building, such as a bridge, has one or more steps. The player pays for each of them once.</para>
/// <para>A workshop has a single step. The player pays for it <see cref="repeatCount"/> times, for example to make 12 lamps.</para>
/// </remarks>
public class ENodeNeedResources : ExpeditionNode, IExpeditionItemProducer, IExpeditionItemConsumer
{
    /// <summary>The object on the map at which the player pays.</summary>
    public SceneIdRef sceneRef;

    /// <summary>What the goal yields for other goals of the expedition, such as a lamp. Null or empty if it yields nothing.</summary>
    public ExpeditionItem? item;

    public ENodeResourceStep[] steps = [];

    /// <summary>How many times a workshop can produce something. 0 for a building.</summary>
    public int repeatCount;

    public NeedResourcesLogic logic;
    public NeedResourcesSkin skin;

    /// <summary>The maximum number of steps that are paid but not collected yet. One of them runs at a time.</summary>
    public int craftSlotCount = 1;

    /// <summary>The number of payments that complete the goal: 2 for a bridge with two steps, 12 for a workshop that makes 12 lamps.</summary>
    public int StepCount => Math.Max(steps.Length, repeatCount);

    /// <summary>The total in the progress that players see: 1 for a bridge, even if it has two steps, and 12 for a workshop that makes 12 lamps.</summary>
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
                if (resource == stack) // For stacks, == compares only the items, not the amounts.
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

    /// <summary>The captions of the two kinds of goals. No screen shows them yet, but content/screens.json contains their translations.</summary>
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

/// <summary>The kind of window that opens when the player clicks the object on the map.</summary>
public enum NeedResourcesSkin
{
    /// <summary>A window that asks for the resources. While a step is running, a tooltip that offers to finish it for diamonds.</summary>
    DefaultScreen = 0,

    /// <summary>Has the same effect as <see cref="DefaultScreen"/>. The game's content doesn't use this value.</summary>
    Tooltip = 1,

    /// <summary>The workshop's screen, with the products that are being made.</summary>
    CraftScreen = 2,
}
