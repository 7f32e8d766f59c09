using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.Town;
using Corvane.Trade;

namespace Corvane.Tutorials;

/// <summary>Teaches the player to send a plane to an island, to speed up its flight, and to unload it.</summary>
public static class HydroplaneTutorial
{
    // One text for each step. The names are also the keys of the translations.
    static readonly Lkey text_1 = "A pier, a plane, and the sky doesn't mind. Click, and we're off.";
    static readonly Lkey text_2 = "I've marked the nearest island. They trade in salt and gossip.";
    static readonly Lkey text_3 = "Click this. The clouds and I will do the rest.";
    static readonly Lkey text_4 = "A flight takes hours. Today there's a tailwind, free of charge.";
    static readonly Lkey text_5 = "A soft landing and dry cargo. Let's see what we got.";

    static CharacterData ivy => GlobalConfigs.Instance.characters.ivy;

    /// <summary>The plane that comes with the pier, or null if there is no pier. Don't keep the object, since the profile can replace it.</summary>
    static Hydroplanes.Plane? Plane => Hydroplanes.InstanceReadonly.planes?.At(0);

    public static async Task TryStart() => await TutorialSystem.Start(TutorialId.Hydroplane, Steps,
        when: !Tutorial.InstanceReadonly.IsFinished(TutorialId.Hydroplane) && HydroplaneData.Instance.GetRequirement() is null);

    /// <summary>Moves the camera to the pier and waits until the player has opened its screen.</summary>
    /// <param name="text">What the pilot, Ivy, says in the meantime. Null for nothing.</param>
    public static async Task<HydroplanScreen> OpenPier(Lkey? text)
    {
        if (GameScenePlayerCity.Get()?.GetSlot<HydroplanEntityBehaviour>() is not { Interactable: true } pier)
            throw new AbortTutorialException("No Hydroplane");
        await ScreenController.Instance.CloseAllScreens();
        await TutorialHelpers.MoveCameraTo(pier);
        return await TutorialSteps.ForceOpen<HydroplanScreen>(ivy, [pier], text, Pivot.center, "Tap Hydroplane");
    }

    /// <summary>Leaves out what the player has already done: the plane may be in the air, or may have landed.</summary>
    static async Task Steps()
    {
        var screen = await OpenPier(text_1);
        if (Plane is { IsReadyToFly: true })
            await SendToNearestIsland(screen);
        var place = screen.Planes.First();
        // The plane lands when the player has sped it up, or when its time is over.
        await TutorialSteps.Condition(() => Plane is not { IsFlying: true })
            .AllowUIObject(place.ActionButton?.Object, pivot: Pivot.middleTop)
            .ShowText(text_4, ivy)
            .Track("Tap SpeedupBtn");
        // Requests that wait to be sent can still change the plane, and with it the button.
        await TutorialSteps.WaitForAllServerRequests();
        var unload = place.ActionButton ?? throw new AbortTutorialException("No button to unload the plane");
        await TutorialSteps.ForceClickUI(unload, pivot: Pivot.middleTop).ShowText(text_5, ivy).Track("Tap GetAwardBtn");
    }

    static async Task SendToNearestIsland(HydroplanScreen screen)
    {
        var nearest = screen.Islands[0];
        if (nearest.GetState() != IslandView.PopUpState.Ready)
            throw new AbortTutorialException("No island");
        await TutorialSteps.ForceClickUI(nearest.SelectButton, pivot: Pivot.middleRight).ShowText(text_2, ivy).Track("Open island 1");
        var card = await TutorialHelpers.WaitForScreen<IslandInfoScreen>(active: true);
        await TutorialSteps.Condition(() => Plane is { IsFlying: true })
            .AllowUIObject(card.FlyButton, pivot: Pivot.middleRight)
            .ShowText(text_3, ivy)
            .Track("Tap FlyBtn");
        await TutorialHelpers.WaitForScreen<HydroplanScreen>(active: true);
    }
}
