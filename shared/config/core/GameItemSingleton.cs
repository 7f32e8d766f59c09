namespace Corvane;

/// <summary>A configuration item that exists once in a configuration set.</summary>
public abstract class GameItemSingleton<T> : GameItem, ISingletonConfig where T : GameItemSingleton<T>
{
    static readonly SingletonSlot<T> s_slot = new();

    /// <summary>The item as the current player's experiments make it, asked afresh at each call.</summary>
    /// <remarks>None until a configuration set is loaded; every complete set has one.</remarks>
    public static T Instance => s_slot.Item.ToVariant()!;

    /// <summary>The item itself, whatever the player's experiments.</summary>
    public static T? Owner => s_slot.Item;

    public override void Init()
    {
        base.Init();
        s_slot.Register((T)this);
    }

    public virtual void ClearInstance() => s_slot.Item = null;
}
