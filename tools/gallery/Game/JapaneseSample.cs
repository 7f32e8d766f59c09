/*
 * Builds a Japanese locale from a small table of text keys. SampleGame appends it to the game's
 * own locales once the game has started, and GamePage then offers a language button for it. The
 * gallery's own texts aren't in the table: SampleText carries its Japanese wording itself and
 * picks it by the locale's two-letter code.
 */
namespace Corvane.Gallery;

/// <summary>The texts of the gallery's pages in a script without spaces. The game isn't translated into it yet: what is missing here shows in English.</summary>
static class JapaneseSample
{
    /// <summary>
    /// Built once, when the class is first used, so later code shares this one instance. The code
    /// "ja" must match the case in SampleText, which otherwise falls back to English.
    /// </summary>
    public static readonly Locale Locale = new()
    {
        isoCode = "Jpn",
        isoCode2Chars = "ja",
        isAsian = true,
        name = "日本語",
        locale = [.. Texts().Select(text => new Locale.LocaleItem { key = text.Key, value = text.Value })],
    };

    /// <summary>
    /// Keys must match the game's text keys exactly. The parts in brackets, such as [value], are
    /// placeholders: a translation may move them, as the population text does, but must keep their
    /// spelling. A key entered twice raises no error, because the indexer syntax lets the later
    /// text replace the earlier one.
    /// </summary>
    static Dictionary<string, string> Texts() => new()
    {
        ["UI.Relative"] = "[0]/[1]",
        ["UI.RelativeTip"] = "/[value]",
        ["UI.RelativeTipInverse"] = "[value]/",
        ["UI.PlusValue"] = "+[value]",
        ["UI.Free"] = "無料",
        ["UI.Reward"] = "ごほうび",
        ["UI.Experience"] = "経験値",
        ["UI.Currency.Cash"] = "紙幣",
        ["UI.Currency.Money"] = "コイン",
        ["UI.RequirementTypes.Level"] = "レベル[value]",
        ["UI.RequirementTypes.Population"] = "住民[value]人",
        ["UI.RequirementTypes.Prosperity"] = "にぎわい[value]",
        ["UI.RequirementTypes.CityBuildingLevel"] = "先に建物を改良してください",
        ["UI.HudLevelTooltip.NextLevel"] = "次のレベルまで",
        ["UI.Attention"] = "ちょっと待って！",
        ["UI.Ok"] = "わかりました",
        ["UI.Yes"] = "はい",
        ["UI.No"] = "いいえ",
        ["UI.ShowCaps"] = "見る",
        ["UI.DisconnectMessage"] = "サーバーとの接続が切れました。\nインターネット接続を確認して、ゲームを再起動してください。",
        ["UI.NotEnoughResourcesPopup.NotEnough"] = "あと少し！",
        ["UI.NotEnoughResourcesPopup.NotEnoughMoney"] = "コインが足りません",
        ["UI.NotEnoughResourcesPopup.NotEnoughCompasses"] = "コンパスが足りません",
        ["UI.NotEnoughResourcesPopup.BuyTip"] = "まだ足りないものがあります。自分で作るか、紙幣で買いましょう。",
        ["UI.NotEnoughResourcesPopup.BuyMoneyTip"] = "注文を届けるか、銀行で紙幣をコインに替えましょう。",
        ["UI.NotEnoughResourcesPopup.GetSilverCompass"] = "町の人の計画を手伝うと、お礼にコンパスがもらえます。",
        ["UI.NotEnoughResourcesPopup.Buy"] = "足りない分を買う",
        ["UI.NeedResourcesPopup.Header"] = "必要なもの",
        ["UI.NeedResourcesPopup.Tip"] = "足りない材料は自分で作るか、買いましょう。",
        ["UI.NeedResourcesPopup.Button"] = "足りない分を買う",
        ["Item.wheat"] = "小麦",
        ["Item.plank"] = "板",
        ["Item.brick"] = "レンガ",
        ["Item.glass"] = "ガラス",
        ["Item.strawberryJam"] = "いちごジャム",
        ["Item.strawberryJam.desc"] = "ふたをした夏。",
        ["Item.paperLantern"] = "紙ちょうちん",
    };
}
