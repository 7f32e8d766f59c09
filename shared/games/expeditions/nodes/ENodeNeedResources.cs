namespace Corvane;

/// <summary>Something on the map that asks for goods: a building, or a workshop that makes things.</summary>
public class ENodeNeedResources : ExpeditionNode, IExpeditionItemProducer, IExpeditionItemConsumer
{
    public static readonly LkeyCollection<NeedResourcesLogic> buildKeys = new() { { NeedResourcesLogic.Build, "Build" }, { NeedResourcesLogic.Craft, "Craft" } };

    /// <summary>What it is about.</summary>
    public SceneIdRef sceneRef;

    public ExpeditionItem? item;
    public ENodeResourceStep[] steps = [];

    /// <summary>The last step is repeated until there are so many.</summary>
    public int repeatCount;

    public NeedResourcesLogic logic;
    public NeedResourcesSkin skin;

    /// <summary>One thing is being made, the others wait.</summary>
    public int craftSlotCount = 1;

    public int StepCount => Math.Max(steps.Length, repeatCount);
    public override int Total => repeatCount == 0 ? 1 : repeatCount;
    public override bool ShowProgress => logic == NeedResourcesLogic.Craft;
    public override Type ProgressType => typeof(ENodeNeedResourcesProgress);

    ExpeditionItem? IExpeditionItemProducer.ExpeditionItem => item;

    public ENodeResourceStep GetStep(int index) => steps[Math.Clamp(index, 0, steps.Length - 1)];

    public IEnumerable<SceneIdRef> GetHintTargets() => [sceneRef];

    public IEnumerable<ItemStack> GetAllItems() => steps.SelectMany(step => step.resources);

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

    /// <summary>Zero: it is finished when it is paid.</summary>
    public Duration duration;
}

public enum NeedResourcesLogic
{
    Build = 0,
    Craft = 1,
}

/// <summary>What a tap opens.</summary>
public enum NeedResourcesSkin
{
    DefaultScreen = 0,
    Tooltip = 1,
    CraftScreen = 2,
}
