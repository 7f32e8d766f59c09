/*
 * Compares the text that ToDebugString makes of a BSON document with the expected indented layout,
 * which ends in the document's size in bytes. Null, empty and damaged input must give a text as
 * well.
 */
using System.Globalization;

namespace Corvane.Tests;

/// <summary>Checks how the log shows documents.</summary>
public class DebugTextTests
{
    [Fact]
    public void DocumentsAreIndentedInLogs()
    {
        var document = Stored.Buffer(
            """{ a : 1, b : [true, 'x"y'], c : { }, d : [[], [-0.1]], e : ObjectId('0123456789abcdef01234567'), f : new BinData(0, 'AP8=') }""");
        // Swedish number formatting has a decimal comma and its own minus sign, so -0.1 appears
        // only if the culture is ignored.
        CultureInfo.CurrentCulture = new("sv-SE");
        Assert.Equal(
            """
            {
              "a": 1,
              "b": [
                true,
                "x"y"
              ],
              "c": {},
              "d": [
                [],
                [
                  -0.1
                ]
              ],
              "e": 0123456789abcdef01234567,
              "f": "00ff"
            } :: 
            """.ReplaceLineEndings("\n") + $"{document.Length}b",
            Serialization.ToDebugString(document));
    }

    [Fact]
    public void NullEmptyAndDamagedDocumentsCanBeLogged()
    {
        Assert.Equal("null", Serialization.ToDebugString(null));
        // An empty BSON document has 5 bytes: a four-byte length and the terminator.
        Assert.Equal("{} :: 5b", Serialization.ToDebugString(Stored.Buffer("{ }")));
        var log = TestLog.Capture();
        // The length field says 9, but the buffer holds 5 bytes. The returned text must equal the
        // single logged message; the call runs before the log is compared.
        Assert.Equal([Serialization.ToDebugString(new MongoDB.Bson.IO.ByteArrayBuffer([9, 0, 0, 0, 0]))], log);
    }
}
