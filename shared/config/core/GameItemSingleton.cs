namespace Corvane;

/// <summary>A configuration item that exists once in a configuration set.</summary>
public abstract class GameItemSingleton<T> : GameItem, ISingletonConfig where T : GameItemSingleton<T>
{
    static readonly SingletonSlot<T> Slot = new();

    /// <summary>The item as the current player's experiments make it, asked afresh at each call.</summary>
    /// <remarks>None until a configuration set is loaded; every complete set has one.</remarks>
    public static T Instance => Slot.Item.ToVariant()!;

    /// <summary>The item itself, whatever the player's experiments.</summary>
    public static T? Owner => Slot.Item;

    public override void Init()
    {
        base.Init();
        Slot.Register((T)this);
    }

    public virtual void ClearInstance() => Slot.Item = null;
}
