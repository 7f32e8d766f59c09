namespace Corvane;

/// <summary>A part of a promotion's progress that has a configuration of its own.</summary>
[SharedSerializable]
public abstract class BaseProgressComponent<T> where T : GameItem
{
    public ItemId eventData { get; internal set; }

    public T Data => GameData.As<T>(eventData, throwOnNotFound: true)!;
}
