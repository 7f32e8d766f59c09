namespace Corvane.Town;

public enum SlotState
{
    Default = 0,

    /// <summary>The player is choosing skins for the lot's building.</summary>
    ChooseSkin = 1,
}
