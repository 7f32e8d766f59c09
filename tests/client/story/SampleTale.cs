using DestroyType = Corvane.TaleEntityData.DestroyType;
using SpawnType = Corvane.TaleEntityData.SpawnType;
using TriggerType = Corvane.TaleAnimateData.TriggerType;

namespace Corvane.Client.Tests;

/// <summary>A small tale with two actions, for which the player pays with compasses. It replaces a tale of the game.</summary>
/// <remarks>It overwrites the fields of that tale instead of adding another one, because the game lowers the river only for that one.</remarks>
sealed class SampleTale
{
    /// <summary>The names of the models of the tale's objects.</summary>
    public const string GateModel = "SampleTale.Gate", ReedsModel = "reeds1", BoatModel = "boat", WellModel = "oldWell", BenchModel = "woodenBench";

    /// <summary>The level at which the tale starts.</summary>
    public const int Level = 5;

    /// <summary>The number of compasses that the player receives at the start of the tale.</summary>
    public const int FirstCompasses = 3;

    /// <summary>Replaces the tale of the game, which must be running.</summary>
    public SampleTale()
    {
        FirstAction = CreateAction(cost: 2);
        var secondAction = CreateAction(cost: 3);
        secondAction.parents = [FirstAction];
        Gate = CreateObject(GateModel, -6.4f, 10.6f, SpawnType.Initial, DestroyType.TaleComplete);
        Boat = CreateObject(BoatModel, -10.2f, 11.4f, SpawnType.ActionActive, DestroyType.ActionComplete, FirstAction);

        Data.enabled = true;
        Data.level = Level;
        Data.startScenario = null;
        Data.costItem = GameData.All<SpecialItemData>().Single(item => item.name == "silverCompass");
        Data.rewardItem = GlobalConfigs.Instance.items.ruby;
        Data.startTaleReward = [Compasses(FirstCompasses)];
        Data.rewards = [new() { amount = 5, reward = GameData.All<FixedChest>().First() }];
        Data.elements = [];
        Add(
            FirstAction,
            secondAction,
            Gate,
            CreateObject(ReedsModel, -9.8f, 10.6f, SpawnType.TaleActive, DestroyType.DontDestroy),
            Boat,
            CreateObject(WellModel, -11.4f, 6.9f, SpawnType.ActionComplete, DestroyType.TaleComplete, FirstAction),
            CreateObject(BenchModel, -8.2f, 8.5f, SpawnType.ActionComplete, DestroyType.DontDestroy, secondAction),
            CreateGateAnimation(SampleGate.Stand, TriggerType.TaleActive),
            CreateGateAnimation(SampleGate.Open, TriggerType.ActionComplete, FirstAction));
    }

    public TaleData Data { get; } = GlobalConfigs.Instance.tales.shallowWater!;
    public DefaultTaleActionData FirstAction { get; }
    public TaleEntityData Gate { get; }
    public TaleEntityData Boat { get; }

    public ItemStack Compasses(int amount) => ItemStack.SpecialItem(Data.costItem!, amount);

    /// <summary>Locks the academy until the player has completed the tale.</summary>
    public void LockAcademy() => GameData.All<CitySlotInstanceData>().Single(lot => lot.name == "academy").requiredTale = new(Data);

    /// <summary>Lets the tale begin with a scenario: the gate rings, the boat disappears, and Ted announces the first action.</summary>
    public void AddFirstScenario()
    {
        var wait = new WaitStepData { duration = 1 };
        var ring = new PlayAnimationStepData
        {
            entityType = PlayAnimationStepData.EntityType.TaleEntity,
            taleEntity = Gate,
            animName = SampleGate.Ring,
            parents = [wait]
        };
        var hideBoat = CreateStepThatHides(Boat, wait);
        var announce = new ShowSceneMessageStepData
        {
            character = new() { value = GlobalConfigs.Instance.characters.ted },
            position = new(-7.7f, 0, 9),
            message = GlobalKeys.Yes,
            taleActionToShow = FirstAction,
            parents = [wait]
        };
        Data.startScenario = TestScenarios.Create(letterbox: false, wait, ring, hideBoat, announce);
    }

    /// <summary>Creates a step of a scenario that hides an object of the tale. It starts after its parents.</summary>
    public static ScenarioStepData CreateStepThatHides(TaleEntityData thing, params ScenarioStepData[] parents) => new SetEntityActiveStepData
    {
        entityType = PlayAnimationStepData.EntityType.TaleEntity,
        taleEntity = thing,
        active = false,
        parents = parents
    };

    /// <summary>Adds an action that the player must complete before a deadline. It gives one letter.</summary>
    public TimepressTaleActionData AddTimedAction()
    {
        var action = new TimepressTaleActionData
        {
            complexity = 30,
            taleRewardItemAmount = 1,
            description = GlobalKeys.Yes,
            icon = new() { guid = "eric" }
        };
        Add(action);
        return action;
    }

    /// <summary>Adds a question to the end of the first action. The answer "yes" gives an additional letter.</summary>
    /// <param name="cost">The price of the answer "yes".</param>
    public void AddQuestion(params ItemStack[] cost)
    {
        FirstAction.choiceEnabled = true;
        FirstAction.choiceData = new() { cost = cost, rewardAmount = 1 };
    }

    /// <summary>Adds actions, objects and animations to the tale, and numbers all that it has.</summary>
    void Add(params TaleNodeData[] nodes)
    {
        Data.elements = [.. Data.elements, .. nodes];
        for (int i = 0; i < Data.elements.Length; i++)
            Data.elements[i].fileId = (FileId)(i + 1);
        Data.Init();
    }

    static DefaultTaleActionData CreateAction(int cost) =>
        new() { costAmount = cost, description = GlobalKeys.Yes, icon = new() { guid = "eric" } };

    /// <summary>Creates an object for the world. The moments at which it appears and disappears may refer to an action of the tale.</summary>
    static TaleEntityData CreateObject(string model, float x, float z, SpawnType appears, DestroyType disappears, TaleActionData? action = null) => new()
    {
        view = new() { guid = model },
        position = new(x, 0, z),
        spawnType = appears,
        spawnAction = action,
        destroyType = disappears,
        destroyAction = action
    };

    TaleAnimateData CreateGateAnimation(string name, TriggerType trigger, TaleActionData? action = null) => new()
    {
        entityType = TaleAnimateData.EntityType.TaleEntity,
        taleEntity = Gate,
        animName = name,
        triggerType = trigger,
        triggerAction = action
    };
}
