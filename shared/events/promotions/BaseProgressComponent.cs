namespace Corvane;

/// <summary>A part of an event's progress that has its own class, such as the event's shop.</summary>
/// <typeparam name="T">The class of the record to which the part belongs.</typeparam>
[SharedSerializable]
public abstract class BaseProgressComponent<T> where T : GameItem
{
    public ItemId eventData { get; internal set; }

    public T Data => GameData.As<T>(eventData, throwOnNotFound: true)!;
}
