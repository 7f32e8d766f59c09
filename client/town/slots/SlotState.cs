namespace Corvane.Town;

public enum SlotState
{
    Default = 0,

    /// <summary>The player is choosing its looks.</summary>
    ChooseSkin = 1,
}
