using Corvane.Town;

namespace Corvane.Story;

/// <summary>The base class for tips about a character's house. Meylin gives them.</summary>
public abstract class HouseTip(TipData data, CharacterData owner, int district) : Tip(data)
{
    protected CityBuildingBehaviour? House { get; } = GameScenePlayerCity.Get()?.GetCharacterBuilding(CityBuildingType.House, district, owner);

    protected override CharacterData CharacterData => GlobalConfigs.Instance.characters.meylin;
}

/// <summary>Reminds the player to remove the scaffolding from a finished house.</summary>
/// <param name="level">The level of the house while the scaffolding stands.</param>
public sealed class TipScaffoldCityRemove(TipData data, LString text, CharacterData character, int district, int level) : HouseTip(data, character, district)
{
    public override bool IsActual => base.IsActual && House is { } house && level >= house.clientLevel;

    public override bool CanShow => House is { CanFinishBuild: true } house && house.clientLevel == level;

    public override Task Show() => ShowAtCrossroad(text);
}

/// <summary>Suggests upgrading Ray's house.</summary>
public sealed class TipHouseProsperity(TipData data) : HouseTip(data, GlobalConfigs.Instance.characters.ray, district: 0)
{
    public override bool IsActual => base.IsActual && House is { clientLevel: < 2 };

    public override bool CanShow => House is { CanUpgradeNow: true, upgradeInProgress: false } house && Inventory.InstanceReadonly.Enough(house.levelData.cost);

    public override Task Show() => ShowCharacter(TipTexts.HouseProsperity, House!.Object, Pivot.bottomLeft);
}

/// <summary>Suggests building Victoria's house.</summary>
public sealed class TipCottageProsperity(TipData data) : HouseTip(data, GlobalConfigs.Instance.characters.victoria, district: 1)
{
    public override bool IsActual => base.IsActual && House is { isBuilt: false };

    public override bool CanShow => House is { isBuilt: false, upgradeInProgress: false, Interactable: true, Missing: null };

    public override Task Show() => ShowCharacter(TipTexts.CottageProsperity, House!.Object, Pivot.bottomLeft);
}
