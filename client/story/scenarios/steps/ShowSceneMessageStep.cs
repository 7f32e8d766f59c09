using Corvane.Gui.Story;
using Corvane.Streets;

namespace Corvane.Story;

/// <summary>Shows a speech bubble above a character, and waits until the player has read it and clicks.</summary>
public sealed class ShowSceneMessageStep(ShowSceneMessageStepData data, Scenario scenario) : ScenarioStep<ShowSceneMessageStepData>(data, scenario)
{
    public override bool WaitPlayerAction => true;

    /// <summary>Whether the step can still wait for clicks. False if the scenario was skipped.</summary>
    bool CanWait => IsActive && TutorialSystem.active;

    protected override async Task StartInternal()
    {
        var speaker = await Scenario.GetObject<CharacterBehaviour>(data.character) ?? throw new AbortScenarioException($"No character {data.character.name}");
        // Characters of earlier steps stay where they are.
        if (!data.character.useSaved)
            Place(speaker, data.position, data.rotation);
        var bubble = new SceneBubble(speaker, data.Message, data.leftSide) { Rect = { Shift = data.offset } };
        var showing = bubble.Show();
        Scenario.Bubbles.Add(bubble);
        speaker.PlayOnce("talk");
        await showing;
        if (data.taleActionToShow is { } next)
            NextTaleActionView.Instance.SetData(next);
        await WaitUntilRead(bubble);
        // The bubble stays open beside the next one, if there is room for both.
        bubble.Alive()?.MarkAsRead();
    }

    /// <summary>Waits for a click while the whole text is visible. An earlier click only shows the rest of the text.</summary>
    async Task WaitUntilRead(SceneBubble bubble)
    {
        bool isRead = false;
        while (CanWait && !isRead)
        {
            await TutorialSteps.AnyTap();
            isRead = !CanWait || bubble.IsDestroyed || !bubble.ShowAll();
        }
    }
}
