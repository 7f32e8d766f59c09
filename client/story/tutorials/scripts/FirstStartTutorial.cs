using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Story;
using Corvane.Streets;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Tutorials;

/// <summary>The first tutorials of a new player, from the privacy consent to the first delivered order.</summary>
/// <remarks>
/// Each of them adapts to the current state of the farm: if the player leaves the game, it continues at that point. After an exception, it isn't repeated, and
/// the next one starts soon. This file runs the tutorials and contains the first one. The others are in the files FirstStartTutorial.*.cs.
/// </remarks>
public static partial class FirstStartTutorial
{
    /// <summary>The tutorials in their order. Each is completed after its last step, or earlier if texts or flying goods follow the last task.</summary>
    static readonly (TutorialId Id, Func<Task> Tutorial)[] Chain =
    [
        (TutorialId.FirstStartGreeting, StartGreeting),
        (TutorialId.FirstStartField, StartField),
        (TutorialId.FirstStartCowshed, StartCowshed),
        (TutorialId.FirstStartFieldCollect, StartFieldCollect),
        (TutorialId.FirstStartBuildBakery, StartBuildBakery),
        (TutorialId.FirstStartBakery, StartBakery),
        (TutorialId.FirstStartOrder, StartOrder),
    ];

    // The names are also the keys of the translations. They consist of the number of the tutorial and that of the text.
    static readonly Lkey text1_1 = "Good morning, Mayor. Item one of your first day: a signature.";
    static readonly Lkey text1_2 = "Thank you. Item two: a whole town.";
    static readonly Lkey text1_3 = "Corvane went dark, and people left. We start with bread: the smell will bring them back.";
    static readonly Lkey text1_4 = "I'm Ted. I'm in charge of the farm. Nobody has told the cows yet.";

    /// <summary>The position of a character at the town hall: beside its stairs, where no other building is in front.</summary>
    static readonly Pivot CityHallPivot = new(.46f, .03f, 0);

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.FirstStartOrder);

    public static CharacterData ted => GlobalConfigs.Instance.characters.ted;
    public static CharacterData lisa => GlobalConfigs.Instance.characters.lisa;
    public static CharacterData meylin => GlobalConfigs.Instance.characters.meylin;

    static CommonEntities Entities => GlobalConfigs.Instance.entities;
    static CommonItems Items => GlobalConfigs.Instance.items;
    static GameScenePlayerMap Map => WorldController.Instance!.Home!.PlayerMap;
    static GameScenePlayerCity City => WorldController.Instance!.Home!.PlayerCity;
    static CitySlotBehaviour CityHall => City.GetSlot(GlobalConfigs.Instance.slots.cityHall.itemId) ?? throw new AbortTutorialException("No City Hall");

    /// <summary>Starts the first of these tutorials that the player hasn't finished, and then all later ones.</summary>
    public static async Task Start()
    {
        if (Completed)
            return;
        WorldController.Instance!.CameraController.SetCameraSize(TutorialData.Instance.startTutorCamSize);
        await TutorialSystem.Start(Chain);
    }

    /// <summary>Skips all of these tutorials. Only developers can do this.</summary>
    public static void Skip() => TutorialSystem.Skip([.. Chain.Select(part => part.Id)]);

    static async Task StartGreeting()
    {
        // The player can't skip the privacy consent.
        TutorialBehaviour.Instance.CanSkip = false;
        await TutorialSteps.MoveToCharacterAnyTap(meylin, CityHall, text1_1, CityHallPivot, animation: CharacterAnimType.Greeting);
        // Usually does nothing, because install attribution starts at the login, independently of the consent.
        AppsFlyerWrapper.Init(Profile.current!.id!);
        await ScreenController.Screen<GDPRScreen>().Show().AllowInTutorial();
        await Permissions.Init();
        TutorialBehaviour.Instance.CanSkip = true;
        await TutorialSteps.AnyTap().ShowText(text1_2, meylin).Track("Accept GDPR");
        await TutorialSteps.AnyTap().ShowText(text1_3, meylin);
        var field = Map.GetEntity(Entities.field.itemId) ?? throw new AbortTutorialException("No Field");
        await TutorialBehaviour.Instance.SpawnCharacter(meylin, field, Pivot.middleRight + new Vector2(.2f, 0));
        await TutorialSteps.MoveToCharacterAnyTap(ted, field, text1_4, Pivot.middleRight, animation: CharacterAnimType.Greeting);
    }

    /// <summary>Completes a tutorial after the player's last task. Closes the screen when the goods and rewards have reached their counters.</summary>
    static async Task CompleteAndClose(TutorialId id, UIScreen screen)
    {
        await TutorialSystem.CompleteTutorial(id);
        await TutorialSteps.Condition(() => !DropSystem.Active);
        await TutorialSteps.Close(screen);
    }
}
