using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>A possible reward of a round, shown in a crate. It is marked as new until the player has looked at it.</summary>
public sealed class BlastRewardView : UIComponent
{
    readonly UIComponent _newMark = new Badge("!", Tone.Honey);

    public BlastRewardView(Crate crate, ItemStack stack)
    {
        Stack = stack;
        crate.ShowGood();
        crate.Object.Add(this);
        crate.Add(_newMark.Around(crate.Rect.Size.X - 14, 18));
    }

    public ItemStack Stack { get; }

    public void SetNew(bool isNew) => _newMark.Object.Active = isNew;
}
