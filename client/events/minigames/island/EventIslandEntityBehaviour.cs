using Corvane.Town;

namespace Corvane.Events;

/// <summary>The island in the bay. While an event of games runs, it stands there.</summary>
public sealed class EventIslandEntityBehaviour : CityBuildingBehaviour
{
    PromoBehaviour? Event { get; set; }

    public bool HasEvent(PromoBehaviour promo) => Event == promo;
}
