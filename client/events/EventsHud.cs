using Corvane.Gui.Events;
using Corvane.Gui.Shell;

namespace Corvane.Events;

/// <summary>The parts that events add to the main screen.</summary>
public static class EventsHud
{
    extension(MainScreen main)
    {
        public IconList<IPromoIconMediator> EventList => main.Part<EventIcons>().List;
        public MultiPromoButton Offers => main.Part<MultiPromoButton>();
        public FarrowindMigrationButton Migration => main.Part<FarrowindMigrationButton>();
    }
}
