using Corvane.Gui;

namespace Corvane.Games;

/// <summary>Provides the icon, name and description of the score in events that are played on an expedition.</summary>
public sealed class ExpeditionScoreLook : IStackLook
{
    static readonly Lkey Name = new("Expedition.Score", "Footprints"), Description = new("Expedition.Score.desc", "They lead from present to present.");

    public Sprite? GetIcon(ItemStack stack) => GameData.As<ExpeditionEventData>(stack.itemId)?.awardData.ScoreSprite.GetSprite();

    public LString GetName(ItemStack stack) => Name;

    public LString GetDescription(ItemStack stack) => Description;
}
