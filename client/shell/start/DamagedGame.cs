using System.Globalization;
using Corvane.Services;

namespace Corvane.Shell;

/// <summary>Tells the player that files of the game are damaged or locked. The texts are constants, because the usual ones are among these files.</summary>
/// <remarks>The line breaks are necessary because some systems don't wrap the text of a message box.</remarks>
static class DamagedGame
{
    sealed record Words(string Title, string Message, string Close);

    static readonly Words EnglishDamaged = new(
        "The game is damaged",
        "Some of its files are missing or can't be read.\nIf you have opened it inside a ZIP, unpack all of it first.\nOtherwise, please install the game again.\nYour farm is kept apart from them and stays as it is.",
        "Close");

    static readonly Words RussianDamaged = new(
        "Игра повреждена",
        "Часть файлов игры пропала или не читается.\nЕсли вы открыли игру прямо в архиве, сначала распакуйте его целиком.\nЕсли нет, установите игру заново.\nФерма хранится отдельно, и с ней ничего не случится.",
        "Закрыть");

    static readonly Words EnglishLocked = new(
        "Trouble with the disk",
        "Another program is using the game's files.\nPlease start the game again in a moment.",
        "Close");

    static readonly Words RussianLocked = new(
        "Что-то с диском",
        "Файлы игры заняты другой программой.\nЗапустите игру ещё раз чуть позже.",
        "Закрыть");

    public static bool Is(Exception? failure) => failure switch
    {
        null => false,
        AssetException or PackException or BundleIOException { Type: BundleErrorType.FailedLoadStreaming } => true,
        _ => Is(failure.InnerException),
    };

    /// <summary>Shows a message about the files, then quits the game.</summary>
    public static async Task Explain(Exception failure)
    {
        FirebaseWrapper.Exception(failure);
        var words = Choose(failure, Locale.current?.isoCode2Chars ?? App.Platform.Device.Language);
        await MobileNative.Alert(words.Title, words.Message, words.Close);
        App.Quit(1);
    }

    /// <summary>Returns the title and text of the message in the system's language. Works even if the engine can't start.</summary>
    public static (string Title, string Message) Describe(Exception failure)
    {
        var words = Choose(failure, CultureInfo.CurrentUICulture.TwoLetterISOLanguageName);
        return (words.Title, words.Message);
    }

    static Words Choose(Exception failure, string language) => (IsLocked(failure), language) switch
    {
        (true, "ru") => RussianLocked,
        (true, _) => EnglishLocked,
        (false, "ru") => RussianDamaged,
        _ => EnglishDamaged,
    };

    static bool IsLocked(Exception? failure) => failure is FileInUseException || failure != null && IsLocked(failure.InnerException);
}
