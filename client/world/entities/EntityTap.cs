using Corvane.Gui;
using Corvane.Story;

namespace Corvane.World;

/// <summary>How an entity answers a click: closes open panels first, and recognises double clicks.</summary>
sealed class EntityTap(EntityBehaviour entity)
{
    double _answeredAt;

    /// <summary>Whether a click at this moment would be the second click of a double click. A third quick click begins another double click.</summary>
    public bool IsSecondClick => WasJustClicked && !AnswersSecondClick;

    /// <summary>Whether the last handled click was the second one of a double click. Only useful while the click is being handled.</summary>
    public bool AnswersSecondClick { get; private set; }

    /// <summary>Whether a click at this moment would quickly follow the last handled one, even if that was already a second click.</summary>
    bool WasJustClicked => App.Pointers.IsSecondClick(_answeredAt);

    /// <summary>Closes the open panel if it belongs to the entity, and returns whether it does. The click then needs no other answer.</summary>
    public bool ClosesOwnPanel()
    {
        if (entity.Scene.Alive()?.WorldTool is not { } tool || tool.Subject != entity)
            return false;
        // The click that opened the panel may have been a double click, whose second half must not close the panel.
        if (WasJustClicked)
            App.Pointers.Ignore(entity.Object, "the click before it opened the panel");
        else
            tool.TryEnd().Forget();
        return true;
    }

    /// <summary>Closes any other panel and runs the action.</summary>
    public async Task Run(Func<Task> answer)
    {
        AnswersSecondClick = IsSecondClick;
        _answeredAt = App.Pointers.Now;
        bool mayAnswer = await TryClosePanel();
        // When the game restarts, the profile is gone before the world is.
        if (mayAnswer && !entity.IsDestroyed && !entity.Locked && Profile.current != null)
            await answer();
        else
            App.Pointers.Ignore(entity.Object, "it is locked, an open screen doesn't make way, or a tutorial has begun");
    }

    /// <summary>Closes the panel of another entity, if one is open.</summary>
    /// <returns>False if the click must be ignored, because a screen or panel stays open or a tutorial has begun in the meantime.</returns>
    async Task<bool> TryClosePanel()
    {
        var screens = ScreenController.Instance;
        bool wasInTutorial = TutorialSystem.active;
        while (screens.InTransition)
            await 0f;
        if (screens.IsSceneBlocked)
            return false;
        if (entity.Scene.Alive()?.WorldTool is { } tool)
        {
            bool isClosed = tool.Subject != entity && await tool.TryEnd();
            if (!isClosed)
                return false;
        }
        return wasInTutorial || !TutorialSystem.active;
    }
}
