/*
 * Describes a quest that starts automatically once the player has reached minlevel. Init registers
 * the object in a static slot, from which Instance takes it, so Init must run before Instance is
 * used. ClearInstance empties the slot again.
 */
namespace Corvane;

/// <summary>A quest for the player's long-term goal, such as a larger population.</summary>
public class MainGoalData : QuestBaseData, IStaticConfig
{
    static readonly SingletonSlot<MainGoalData> Slot = new();

    public int minlevel;

    public static MainGoalData Instance => Slot.Item.ToVariant()!;

    public override Icon? QuestIcon => GlobalConfigs.Instance.characters.ted.icon;
    public override bool autoStart => true;

    public override void Init()
    {
        base.Init();
        Slot.Register(this);
    }

    public void ClearInstance() => Slot.Item = null;

    public override Requirement? GetRequirement() => Requirement.Level(minlevel, CompareType.GreaterOrEqual);
}
