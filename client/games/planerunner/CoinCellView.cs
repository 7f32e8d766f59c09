namespace Corvane.Games;

/// <summary>The view of a flag that the plane can collect. It is golden while a booster multiplies the points of flags.</summary>
public sealed class CoinCellView : CellView
{
    readonly SceneObject _goldenFlag;

    public CoinCellView(RunnerCellConfig data) : base(data) => _goldenFlag = AddModel(GetGolden(data));

    /// <summary>Returns the name of the flag's golden model.</summary>
    public static string GetGolden(RunnerCellConfig data) => data.prefab.guid + "Double";

    public override void SetGlow(bool enabled)
    {
        UsualModel.Active = !enabled;
        _goldenFlag.Active = enabled;
    }
}
