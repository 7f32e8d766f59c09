namespace Corvane.Client.Tests;

static class CityLookups
{
    /// <summary>Returns the lot whose record has this name.</summary>
    public static T GetSlot<T>(this GameScenePlayerCity city, string name) where T : CitySlotBehaviour =>
        city.GetSlots<T>().Single(slot => slot.sceneSlot.name == name);
}
