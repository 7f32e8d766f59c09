namespace Corvane;

/// <summary>A goal for which the player pays items at an object on the map: to build it, or to produce something in it.</summary>
public class ENodeNeedResources : ExpeditionNode, IExpeditionItemProducer, IExpeditionItemConsumer
{
    public static readonly LkeyCollection<NeedResourcesLogic> buildKeys = new()
    {
        { NeedResourcesLogic.Build, "Build" },
        { NeedResourcesLogic.Craft, "Craft" }
    };

    /// <summary>The object on the map at which the player pays.</summary>
    public SceneIdRef sceneRef;

    public ExpeditionItem? item;
    public ENodeResourceStep[] steps = [];

    /// <summary>The total number of steps if the last one is repeated, otherwise 0.</summary>
    public int repeatCount;

    public NeedResourcesLogic logic;
    public NeedResourcesSkin skin;

    /// <summary>The maximum number of steps that are paid but not collected yet. One of them runs at a time.</summary>
    public int craftSlotCount = 1;

    /// <summary>The number of times that the player pays.</summary>
    public int StepCount => Math.Max(steps.Length, repeatCount);

    /// <summary>The progress that players see. Several different steps count as one, because together they complete a single building.</summary>
    public override int Total => repeatCount == 0 ? 1 : repeatCount;
    public override bool ShowProgress => logic == NeedResourcesLogic.Craft;
    public override Type ProgressType => typeof(ENodeNeedResourcesProgress);

    ExpeditionItem? IExpeditionItemProducer.ExpeditionItem => item;

    public ENodeResourceStep GetStep(int index) => steps[Math.Clamp(index, 0, steps.Length - 1)];

    public IEnumerable<SceneIdRef> GetHintTargets() => [sceneRef];

    public IEnumerable<ItemStack> GetAllItems() => steps.SelectMany(step => step.resources);

    /// <summary>Returns how many of an item the player still has to pay. The amount of <paramref name="stack"/> doesn't matter.</summary>
    public int GetRemainingCount(ExpeditionNodeProgress? progress, ItemStack stack)
    {
        int count = 0;
        for (int i = (progress as ENodeNeedResourcesProgress)?.ConsumedSteps ?? 0; i < StepCount; i++)
            foreach (var resource in GetStep(i).resources)
                if (resource == stack)
                    count += resource.amount;
        return count;
    }

    public override bool Validate(out string? error) =>
        steps.Length == 0 ? Fail("Не добавлены шаги", out error)
        : logic == NeedResourcesLogic.Craft && steps.Length > 1 ? Fail($"Для логики {logic} можно добавить только один шаг", out error)
        : base.Validate(out error);
}

public class ENodeResourceStep
{
    public ItemStack[] resources = [];
    public ItemStack[] rewards = [];

    /// <summary>The time that the step takes after the player has paid. Zero if it is finished at once.</summary>
    public Duration duration;
}

public enum NeedResourcesLogic
{
    Build = 0,
    Craft = 1,
}

/// <summary>The kind of window that opens when the player clicks the object on the map.</summary>
public enum NeedResourcesSkin
{
    DefaultScreen = 0,
    Tooltip = 1,
    CraftScreen = 2,
}
