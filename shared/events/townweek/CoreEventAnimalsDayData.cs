namespace Corvane;

/// <summary>A day of the great event that rewards work with animals.</summary>
public class CoreEventAnimalsDayData
{
    public enum EventType
    {
        Grass = 0,
        Slots = 1,
        Mills = 2,
    }
}
