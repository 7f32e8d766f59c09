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

    static async Task Steps()
    {
        var screen = await OpenPier(text_1);
        // The player may have sent the plane before the tutorial. Then it is still in the air, or has already landed.
        if (Plane is { IsReadyToFly: true })
            await Send(screen);
        var place = screen.Planes.First();
        if (Plane is { IsFlying: true })
            await SpeedUp(place);
        // Requests that wait to be sent can still change the plane, and with it the button for the next step.
        await TutorialSteps.WaitForAllServerRequests();
        await Unload(place);
    }

    static async Task Send(HydroplanScreen screen)
    {
        if (screen.Islands[0] is not { SelectButton: { } island } nearest || nearest.GetState() != IslandView.PopUpState.Ready)
            throw new AbortTutorialException("No island");
        await TutorialSteps.ForceClickUI(island, pivot: Pivot.middleRight).ShowText(text_2, ivy).Track("Open island 1");
        var card = await TutorialHelpers.WaitForScreen<IslandInfoScreen>(active: true);
        await TutorialSteps.Condition(() => Plane is { IsFlying: true })
            .AllowUIObject(card.FlyButton, pivot: Pivot.middleRight)
            .ShowText(text_3, ivy)
            .Track("Tap FlyBtn");
        await TutorialHelpers.WaitForScreen<HydroplanScreen>(active: true);
    }

    /// <summary>Waits until the plane has landed, either because the player has sped it up or because its time is over.</summary>
    static async Task SpeedUp(HydroplanePierView place) => await TutorialSteps
        .Condition(() => Plane is not { IsFlying: true })
        .AllowUIObject(place.ActionButton?.Object, pivot: Pivot.middleTop)
        .ShowText(text_4, ivy)
        .Track("Tap SpeedupBtn");

    static async Task Unload(HydroplanePierView place) => await TutorialSteps
        .ForceClickUI(place.ActionButton ?? throw new AbortTutorialException("No button to unload the plane"), pivot: Pivot.middleTop)
        .ShowText(text_5, ivy)
        .Track("Tap GetAwardBtn");
}

/// <summary>Suggests buying a second plane after the player has unloaded the first one twice.</summary>
public static class HydroplaneBuyPlaneTutorial
{
    static readonly Lkey text_1 = "A second plane would bring twice as much. And I'd have somebody to race.";

    public static async Task TryStart() =>
        await TutorialSystem.Start(TutorialId.HydroplaneBuyPlane, Steps, when: Hydroplanes.InstanceReadonly is { planesBought: < 1, awardsTaken: > 1 });

    static async Task Steps()
    {
        var screen = ScreenController.Instance.GetTopScreen<HydroplanScreen>() ?? await HydroplaneTutorial.OpenPier(null);
        var next = screen.Planes.ElementAtOrDefault(1) ?? throw new AbortTutorialException("The pier has no second plane");
        // Until the player meets the requirement for the plane, there is no button, and the sign shows the requirement.
        await TutorialSteps.AnyTap().ShowText(text_1, GlobalConfigs.Instance.characters.ivy).AddArrow(next.ActionButton?.Object ?? next.Sign, Pivot.middleTop);
    }
}
