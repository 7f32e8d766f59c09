/*
 * Serializes and reads small nested classes whose members differ in visibility, setters and
 * attributes, then compares the text and the captured log with the expected ones. Derived and Base
 * cover the choice of members, Unmarked the types that cannot be stored. Members64 and Members65
 * lie on either side of the limit on the number of members. The expected texts and warnings depend
 * on the declarations below, so a change to a member or its order must be carried over to them.
 */
namespace Corvane.Tests;

/// <summary>Checks which members of a class are stored, in which order, and which warnings are logged.</summary>
public class MemberSelectionTests
{
    [Fact]
    public void PublicAndMarkedMembersAreStoredAndOthersLogged()
    {
        var log = TestLog.Capture();
        string text = Serialization.SerializeToString(new Derived(), serializeAllField: true);
        // Properties come before fields, and within each group the members of Derived come before
        // those of Base.
        Assert.Equal("""{ "OpenSetter" : 1, "Marked" : 2, "Inherited" : 5, "Guarded" : 9, "_markedField" : 4, "Own" : 3, "InheritedField" : 6 }""", text);
        Assert.Equal(
            [
                "Property OpenSetter in type Derived should have non-public setter",
                "Field Own in type Derived should be readonly or non-public (or the type itself should be value-type)",
                "Type Unmarked is not serializable. It should be marked as [SharedSerializable] or [CustomSerializer] " +
                    "or implement ISelfSerializer or a custom serializer should be registered for it",
                "Type Unmarked is not serializable. It should be marked as [SharedSerializable] or [CustomSerializer] " +
                    "or implement ISelfSerializer or a custom serializer should be registered for it",
                $"Type {typeof(List<Unmarked>).FullName} cannot be deserialized because it references non-serializable type",
            ],
            log);

        log.Clear();
        // The keys are in a different order than when written and some are missing, yet each value
        // must reach its own member. Marked has no setter and Unknown no member, so both are
        // logged and skipped.
        var read = Serialization.Deserialize<Derived>(Stored.Buffer("{ InheritedField : 60, Guarded : 90, Marked : 20, Unknown : 1, OpenSetter : 10 }"))!;
        Assert.Equal((10, 60, 90), (read.OpenSetter, read.InheritedField, read.Guarded));
        Assert.Equal(
            [
                $"Unable to set read-only property Marked while deserializing {typeof(Derived).FullName}",
                "Serialized data for Derived contains extra data with key Unknown",
            ],
            log);
    }

    [Fact]
    public void ClassWithMoreThan64MembersIsRefused()
    {
        // Sets the first and the last of the 64 members, so both ends of the permitted range are
        // covered. The others stay 0 and are not written.
        var full = Serialization.Deserialize<Members64>(Stored.Buffer("{ a0 : 1, h7 : 2 }"))!;
        Assert.Equal("{ \"a0\" : 1, \"h7\" : 2 }", Serialization.SerializeToString(full));

        // A failure must not leave a serializer behind that would write empty documents.
        for (int i = 0; i < 2; i++)
            Assert.Throws<NotSupportedException>(() => Serialization.SerializeToString(new Members65()));
    }

    public class Base
    {
        /// <summary>
        /// Private members of the base class are not stored through Derived. That holds for
        /// AlsoLost too, despite its attribute.
        /// </summary>
        int _lost = 7;
        public readonly int InheritedField = 6;
        internal int Inherited { get; set; } = 5;
        /// <summary>
        /// The attribute makes the difference here: PrivateSetter in Derived also has a private
        /// setter but no attribute, and it is not stored.
        /// </summary>
        [Serialized] public int Guarded { get; private set; } = 9;
        [Serialized] int AlsoLost => _lost++;
    }

    [SharedSerializable]
    public class Derived : Base
    {
        [Serialized] int _markedField = 4;
        public int NoSetter => _markedField;
        public int Own = 3;
        [NonSerialized] public int Left;
        public int PrivateSetter { get; private set; } = 8;
        public int OpenSetter { get; set; } = 1;
        [Serialized] public int Marked => 2;
        public int this[int index] { get => index; set => Left = value; }
        /// <summary>
        /// The type has no serializer, so this member and the list below are left out of the text
        /// and cause warnings instead.
        /// </summary>
        public Unmarked? Unmarked;
        public List<Unmarked>? ManyUnmarked;
    }

    public class Unmarked;

    [SharedSerializable(SharedSerializableMode.Public)]
    public class Members64
    {
        public int a0, a1, a2, a3, a4, a5, a6, a7, b0, b1, b2, b3, b4, b5, b6, b7;
        public int c0, c1, c2, c3, c4, c5, c6, c7, d0, d1, d2, d3, d4, d5, d6, d7;
        public int e0, e1, e2, e3, e4, e5, e6, e7, f0, f1, f2, f3, f4, f5, f6, f7;
        public int g0, g1, g2, g3, g4, g5, g6, g7, h0, h1, h2, h3, h4, h5, h6, h7;
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public class Members65 : Members64
    {
        /// <summary>
        /// The 65th member, since the 64 inherited ones count as well.
        /// </summary>
        public int i0;
    }
}
