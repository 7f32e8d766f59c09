using Corvane.Story;
using Corvane.Tutorials;

namespace Corvane.Events;

/// <summary>Leads the player to the building or other object where a task of the town week can be done.</summary>
sealed class ArticleTaskGuide(CoreEventDayData day, CoreEventDayData.DayType task)
{
    /// <summary>Whether <see cref="Start"/> can show the player an object for the task, or the building for it in the shop.</summary>
    public bool IsPossible => ArticleTasks.Find(day, task) != null || ArticleTasks.FindOffer(day, task) != null;

    /// <summary>Starts the tutorial that shows the object, or the building in the shop. Does nothing if the task is no longer possible.</summary>
    public async Task Start()
    {
        // Another tutorial may have asked for the click that starts this one. It must end before.
        await TutorialSystem.WaitInactive(excluded: null);
        if (ArticleTasks.Find(day, task) is { } place)
            // The tutorial for districts also points at the next district's sign.
            await (task == CoreEventDayData.DayType.District ? BuyDistrictTutorial.StartTutorialUnlockNextDistrict() : ShowEntityTutorial.Start(place));
        else if (ArticleTasks.FindOffer(day, task) is { } building)
            await ShowEntityTutorial.Start(building);
    }
}
