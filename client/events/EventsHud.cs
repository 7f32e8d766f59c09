using Corvane.Gui.Events;
using Corvane.Gui.Shell;

namespace Corvane.Events;

/// <summary>What events add to the main screen.</summary>
public static class EventsHud
{
    extension(MainScreen main)
    {
        public IconList<IPromoIconMediator> EventList => main.Part<EventIcons>().List;

        /// <summary>The way to what is for sale only for a while.</summary>
        public MultiPromoButton Offers => main.Part<MultiPromoButton>();

        /// <summary>The way to another game.</summary>
        public FarrowindMigrationButton Migration => main.Part<FarrowindMigrationButton>();
    }
}
