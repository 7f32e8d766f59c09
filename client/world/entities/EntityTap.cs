using Corvane.Gui;
using Corvane.Story;

namespace Corvane.World;

/// <summary>How an entity answers a click: closes open panels first, and recognises double clicks.</summary>
sealed class EntityTap(EntityBehaviour entity)
{
    /// <summary>The time of the last handled click, as in <see cref="Pointers.Now"/>.</summary>
    double _answeredAt;

    /// <summary>Whether a click at this moment would be the second click of a double click.</summary>
    /// <remarks>Of four quick clicks, these are the second and the fourth.</remarks>
    public bool IsSecondClick => IsQuickClick && !AnswersSecondClick;

    /// <summary>Whether the last handled click was the second one of a double click. Only useful while the click is being handled.</summary>
    public bool AnswersSecondClick { get; private set; }

    /// <summary>Whether a panel is open that describes the entity.</summary>
    public bool HasOpenPanel => WorldTool?.Subject == entity;

    /// <summary>Whether a click at this moment would follow so quickly on the last handled one that both can be a double click.</summary>
    bool IsQuickClick => App.Pointers.IsSecondClick(_answeredAt);

    /// <summary>What currently receives all presses on the world: an open panel or a tool such as a sickle. Usually null.</summary>
    IWorldTool? WorldTool => entity.Scene.Alive()?.WorldTool;

    /// <summary>Handles a click on the entity while its panel is open.</summary>
    public void ClosePanel()
    {
        // If the player has opened the panel with a double click, the second click must not close it.
        if (IsQuickClick)
            App.Pointers.Ignore(entity.Object, "the click before it opened the panel");
        else
            WorldTool?.TryEnd().Forget();
    }

    /// <summary>Closes the panel of another entity, if one is open, and runs the action unless something prevents that.</summary>
    public async Task Run(Func<Task> answer)
    {
        AnswersSecondClick = IsSecondClick;
        _answeredAt = App.Pointers.Now;
        string? obstacle = await ClearWay();
        if (obstacle == null)
            await answer();
        else
            App.Pointers.Ignore(entity.Object, obstacle);
    }

    /// <summary>Waits until no screen is opening or closing, and closes the panel of another entity.</summary>
    /// <returns>The reason for which the entity must ignore the click, or null if it can react.</returns>
    async Task<string?> ClearWay()
    {
        bool wasInTutorial = TutorialSystem.active;
        var screens = ScreenController.Instance;
        await Await.While(() => screens.InTransition);
        if (screens.IsSceneBlocked)
            return "an open screen covers the world";
        if (WorldTool is { } tool)
        {
            // The screen that was opening can be the entity's own panel, which must stay.
            bool hasEnded = !HasOpenPanel && await tool.TryEnd();
            if (!hasEnded)
                return "an open panel or a tool stays active";
        }
        if (TutorialSystem.active && !wasInTutorial)
            return "a tutorial has begun";
        // When the game restarts, the profile is gone before the world is.
        if (entity.IsDestroyed || Profile.current == null)
            return "the world is closing";
        return entity.Locked ? "it is locked" : null;
    }
}
