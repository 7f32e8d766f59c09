namespace Corvane.Gui.Games;

/// <summary>A possible reward of a round, shown in a crate. It is marked as new until the player has looked at it.</summary>
public sealed class BlastRewardView : UIComponent
{
    /// <summary>The width of a crate on which the mark has its full size, in UI units. On smaller crates, it would cover the reward.</summary>
    const float LargeCrate = 176;

    readonly UIComponent _newMark = new Badge("!", Tone.Honey);

    public BlastRewardView(Crate crate, ItemStack stack)
    {
        Stack = stack;
        crate.ShowGood();
        crate.Object.Add(this);
        float scale = crate.Rect.Size.X / LargeCrate;
        _newMark.Object.Scale = new(scale);
        crate.Add(_newMark.Around(crate.Rect.Size.X - 14 * scale, 18 * scale));
    }

    public ItemStack Stack { get; }

    public void SetNew(bool isNew) => _newMark.Object.Active = isNew;
}
