using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Suggests buying a second plane after the player has unloaded the first one twice.</summary>
public static class HydroplaneBuyPlaneTutorial
{
    static readonly Lkey text_1 = "A second plane would bring twice as much. And I'd have somebody to race.";

    public static async Task TryStart() =>
        await TutorialSystem.Start(TutorialId.HydroplaneBuyPlane, Steps, when: Hydroplanes.InstanceReadonly is { planesBought: 0, awardsTaken: > 1 });

    static async Task Steps()
    {
        var screen = ScreenController.Instance.GetTopScreen<HydroplanScreen>() ?? await HydroplaneTutorial.OpenPier(text: null);
        var next = screen.Planes.ElementAtOrDefault(1) ?? throw new AbortTutorialException("The pier has no second plane");
        // Until the player meets the requirement for the plane, there is no button, and the sign shows the requirement.
        await TutorialSteps.AnyTap().ShowText(text_1, GlobalConfigs.Instance.characters.ivy).AddArrow(next.ActionButton?.Object ?? next.Sign, Pivot.middleTop);
    }
}
