using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests with the farm's dog, which first arrives and later gets a house.</summary>
public abstract class FarmDogGameTests : GameTests
{
    /// <summary>A time after which the mood of a dog without a house has changed. A happy dog becomes sad, and a sad one dreams of a bone.</summary>
    private protected static readonly Duration MoodDuration = Duration.Seconds(91);

    /// <summary>The state of the dog in the player's profile.</summary>
    private protected static FarmDog Dog => FarmDog.InstanceReadonly;

    /// <summary>The dog on the farm, or null before it has arrived.</summary>
    private protected static FarmDogEntityBehaviour? DogEntity =>
        (FarmDogEntityBehaviour?)GameSceneMovables.Get()!.GetEntity(FarmDogData.Instance.dogEntityData);

    /// <summary>The doghouse, or its empty lot.</summary>
    private protected static FarmDoghouseEntityBehaviour Doghouse =>
        WorldController.Instance!.Home!.PlayerCity.GetSlot<FarmDoghouseEntityBehaviour>()!;

    /// <summary>The sign above the doghouse. It leads to the next step with the dog, or shows the time until then. Null if there is none.</summary>
    private protected static FarmDogUnlockTooltip? DoghouseSign => Doghouse.ui.GetEntityTooltip<FarmDogUnlockTooltip>();

    /// <summary>Whether the dog shows that it dreams of a bone.</summary>
    private protected static bool IsDreaming => DogEntity!.ui.GetEntityTooltip<FarmDogEntityTooltip>() is { DreamStateActive: true };

    /// <summary>Changes a saved game: the player has completed the quest after which the dog arrives.</summary>
    private protected static void CompleteDogQuest(Quests quests) => quests.completed[FarmDogData.Instance.dogRequiredQuest!] = Timestamp.Now;

    /// <summary>Changes a saved game: the dog has arrived and has given today's reward, and its house is under construction.</summary>
    private protected static void LetDogArrive(FarmDog dog, Duration untilDoghouse)
    {
        dog.state = FarmDogState.DogUnlocked;
        dog.endTime = Timestamp.Now + untilDoghouse;
        dog.dailyClaimed = true;
        dog.day = GameTime.CurrentDay(GameTime.timezone);
    }

    private protected void ClickDog() =>
        App.Click(WorldController.Instance!.WorldToScreenPos(DogEntity!.Object.WorldPosition + new Vector3(0, .1f, 0)));

    private protected void ClickDoghouseSign() => App.Click(DoghouseSign!.Object.GetBelow<Pin>()!.Rect);
}
