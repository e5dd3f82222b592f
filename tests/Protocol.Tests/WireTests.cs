/*
 * Pins down the protobuf bytes that QovSerializer and QovProtoSerializer write and read. Rows of
 * Messages make a full round trip, from object to exact bytes and back, while Variants and Damages
 * only go in at the reading end: one holds unusual input that must be understood, the other input
 * that must be refused. All three tables reach the generic Deserialize through Read, which picks
 * the type at run time. The remaining tests cover what the tables can't express: failure texts,
 * merging into an existing object, refusals on writing and the order of type keys.
 */
using System.Reflection;

namespace Lanelight.Protocol.Tests;

/// <summary>
/// To read the hex: a field starts with its number times eight plus its kind, which is 0 for a
/// number of variable length, 1 for eight bytes, 2 for a length and that many bytes, 5 for four
/// bytes. So 12 01 73 is field 2 with one byte, "s". Numbers come in groups of seven bits, lowest
/// first, and a byte of 80 or more says that another follows.
/// </summary>
public class WireTests
{
    static readonly QovSerializer Serializer = new();

    /// <summary>What peers and stored files hold: these bytes must never change.</summary>
    public static TheoryData<object, string> Messages => new()
    {
        { new EmptyRequest(), "" },
        { new AppGetResponse(), "" },
        { new ClientErrorResponse { errorCode = "" }, "12 00" },
        {
            new MusicClearRequest { musicDifficulty = "easy", clearRank = "s", clearStatus = "cleared" },
            "0A 04 65 61 73 79 12 01 73 18 00 20 00 32 07 63 6C 65 61 72 65 64 40 00 48 00 50 00 58 00 60 00"
        },
        {
            new UserStoryEventLiveClearResponse { memberBonusRate = 1.5, eventPoint = 1ul << 32, isBadUser = true },
            "21 00 00 00 00 00 00 F8 3F 38 80 80 80 80 10 50 01"
        },
        { new MultiRoom { member2 = 0 }, "40 00" },
        { new EditUserDeckRequest { member3 = 0 }, "30 00" },
        { new UserMultiRoomRequest(), "10 00 20 00 28 00 38 00 48 00 58 00 78 00 80 01 00 88 01 00 90 01 00 98 01 00" },
        {
            new UserMultiRoomRequest
            {
                // Goes out as 10 03, field 2 with the value 3. A longer number is score: 523,000 =
                // 120 + 117 * 128 + 31 * 16,384, hence F8 F5 1F. Two counts that aren't set here
                // are still written at the end, as 90 01 00 and 98 01 00.
                seq = 3,
                liveType = "random_match",
                musicId = 12,
                multiDifficulty = 2,
                clearRank = "a",
                score = 523_000,
                musicDifficulty = "hard",
                combo = 301,
                multiClearRank = "s",
                multiScore = 2_400_000,
                clearStatus = "cleared",
                perfectCount = 280,
                greatCount = 20,
                goodCount = 1,
            },
            "10 03 1A 0C 72 61 6E 64 6F 6D 5F 6D 61 74 63 68 20 0C 28 02 32 01 61 38 F8 F5 1F 42 04 68 61 72 64 48 AD 02 52 01 73 "
            + "58 80 BE 92 01 6A 07 63 6C 65 61 72 65 64 78 98 02 80 01 14 88 01 01 90 01 00 98 01 00"
        },
        { new UserMusicPreProcessRequest { liveType = "free_live", liveBoostUseCount = 2 }, "0A 09 66 72 65 65 5F 6C 69 76 65 18 02" },
        { new UserInherit { inheritId = "", password = "" }, "0A 00 12 00" },
        { new UserPostRequest { platform = "Android" }, "2A 07 41 6E 64 72 6F 69 64" },
        { new UserPostRequest { udid = new() { identifier = "" } }, "AA 01 02 12 00" },
        { new UserPutRequest { mainDeck = 3 }, "60 03" },
        { new UserPostResponse { userId = 1ul << 40 }, "08 80 80 80 80 80 20" },
        { new UserSkillPracticeList { entries = [new() { skillPracticeTicketId = 7, quantity = 3 }] }, "0A 04 10 07 18 03" },
        { new UserSkillPracticeList { entries = [new() { situationId = 1001, quantity = 2 }] }, "0A 05 08 E9 07 18 02" },
        { new UserDeckMapGetResponse { entries = new() { [1] = null! } }, "0A 02 08 01" },
        { new UserAreaMap { entries = new() { [3] = new() { areaId = 3, areaItemIds = [0, 5] } } }, "0A 0A 08 03 12 06 08 03 18 00 18 05" },
        { new UserAreaMap { entries = new() { [0] = null! } }, "0A 02 08 00" },
        { new UserPresentList { entries = [new() { presentId = 42 }] }, "0A 04 08 2A 10 00" },
        { new UserPresentHistory(), "" },
        { new UserGachaRequest { gachaId = 101, paymentMethodId = 3 }, "08 65 20 03" },
        { new UserGachaResponse { situationId = 1001, isFirstGet = true }, "08 E9 07 10 01" },
        { new UserShoplist { status = "sold_out" }, "32 08 73 6F 6C 64 5F 6F 75 74" },
        { new UserStoryEventTopResponse { eventPoint = 12345, eventRank = 0, eventStatus = "open" }, "08 B9 60 10 00 1A 04 6F 70 65 6E" },
        { new UserStoryEventStory { eventId = 7, seq = 1, status = "unread" }, "10 07 18 01 22 06 75 6E 72 65 61 64" },
        { new MasterBandExpTable { level = 2 }, "08 02" },
        { new MasterBandExpTableMap { entries = new() { [2] = new() { level = 2, exp = 300 } } }, "0A 09 08 02 12 05 08 02 10 AC 02" },
        { new MasterCharacterRarity(), "10 00 18 00 20 00" },
        {
            new MasterCharacterSituation { situationId = 5, parameterMap = new() { [1] = new() { level = 1, performance = 100 } } },
            "08 05 42 08 08 01 12 04 10 01 18 64"
        },
        { new MasterSituationSkillEffect { duration = 7.5f, onceEffectValue = -5 }, "1D 00 00 F0 40 48 FB FF FF FF FF FF FF FF FF 01" },
        { new MasterTraining { costs = new() }, "3A 00" },
        {
            new MasterMusicDifficultyGetResponse
            {
                // The map becomes one field per entry: 22 06 opens field 4 with six bytes, 08 03
                // is the key, and 12 02 20 64 is the row, whose own field 4 holds 100.
                musicId = 1, difficulty = "easy", playLevel = 5, multiLiveScoreMap = new() { [3] = new() { scoreS = 100 } },
            },
            "08 01 12 04 65 61 73 79 18 05 22 06 08 03 12 02 20 64"
        },
        { new MasterMusicGetResponse { publishedAt = 1000 }, "80 01 E8 07" },
        { new MasterMultiLiveDifficulty { id = 2, bonusRate = 1.5f, seq = 1 }, "08 02 25 00 00 C0 3F 28 01" },
        { new MasterMultiLiveDifficulty { bonusRate = -0f }, "" },
        { new MasterAfterLiveTalk { afterLiveTalkId = 7, scenarioId = "a" }, "08 07 1A 01 61" },
        { new MasterAreaItem { areaItemId = 1, performance = 1.5f, valueType = "rate" }, "08 01 45 00 00 C0 3F 5A 04 72 61 74 65" },
        {
            new MasterAreaItemSpawnMap { entries = new() { ["A1"] = new() { spawnPoint = "A1", seq = 2 } } },
            "0A 0C 0A 02 41 31 12 06 0A 02 41 31 18 02"
        },
        {
            new MasterBonds { bondsId = 3, bondsLevel = new() { [1] = new() { bondsId = 3, level = 1, bondsEffectId = 12 } } },
            "08 03 2A 0A 08 01 12 06 08 03 10 01 20 0C"
        },
        { new MasterItem { itemId = 5, itemName = "A", resourceId = 12 }, "08 05 12 01 41 18 0C" },
        {
            new MasterStampMap { entries = new() { [1] = new() { stampId = 1, imageName = "a", stampType = "rare" } } },
            "0A 0F 08 01 12 0B 08 01 1A 01 61 22 04 72 61 72 65"
        },
        { new UserGamedata(), "18 00 20 00 30 00 38 00 40 00 48 00" },
        { new UserResourceCount(), "08 00" },
        { new UserLiveBoost(), "10 00" },
        { new UserExchanges(), "10 00 18 00" },
        {
            new ItemData { Key = "Foo42", Name = "Bar7", CreatedAt = 12345, Done = true },
            "0A 05 46 6F 6F 34 32 12 04 42 61 72 37 18 B9 60 20 01"
        },
        { new ExampleDataPutRequest { id = 5, num = 7, text = "é" }, "08 05 10 07 1A 02 C3 A9" },
        { new ExampleDataListMapResponse { entries = new() { [3] = new() { id = 3, text = "a" } } }, "0A 09 08 03 12 05 08 03 1A 01 61" },
        { KeyValuePair.Create(0u, new MasterBandExpTable { exp = 5 }), "08 00 12 02 10 05" },
        { LiveCoreSettingsProtoData.GameStyle.Mirror, "08 02" },
        { new List<uint> { 0, 5 }, "08 00 08 05" },
        { -1, "08 FF FF FF FF FF FF FF FF FF 01" },
    };

    /// <summary>
    /// The rows hold message objects, so they are built when the test runs and not listed one by
    /// one at discovery.
    /// </summary>
    [Theory]
    [MemberData(nameof(Messages), DisableDiscoveryEnumeration = true)]
    public void Messages_have_the_bytes_that_peers_and_files_know(object message, string hex)
    {
        // Whether a zero is written depends on the member, so a new row has to state it: MultiRoom
        // writes member2 = 0 as 40 00, while MasterBandExpTable with only its level set gives 08
        // 02 and leaves exp out.
        var bytes = Serializer.Serialize(message);

        // ToHexString gives capitals without spaces, so the table must use capitals too.
        Assert.Equal(hex.Replace(" ", ""), Convert.ToHexString(bytes));
        // The static type is object, so the type to read comes from the message itself. Being
        // strict, the comparison also fails on members that the expected object lacks.
        Assert.Equivalent(message, Read(message.GetType(), bytes), strict: true);
    }

    /// <summary>What other writers may send, and the message that it means.</summary>
    public static TheoryData<string, object> Variants => new()
    {
        // Any order; the last one counts.
        { "10 01 10 02 08 05", new MasterBandExpTable { level = 5, exp = 2 } },
        // Fields of a newer version, of every kind.
        { "78 07 08 05 79 01 02 03 04 05 06 07 08 7A 02 08 09 7D 01 02 03 04 10 01", new MasterBandExpTable { level = 5, exp = 1 } },
        // Numbers longer than they need be, and a negative one shorter.
        { "88 80 80 00 85 80 00", new MasterBandExpTable { level = 5 } },
        { "08 FB FF FF FF 0F", new ExampleDataListRequest { offset = -5 } },
        // Elements in several runs, packed or not.
        {
            "0A 02 18 01 38 00 0A 02 18 02 0A 02 18 03",
            new PlayerResourceList { entries = [new() { quantity = 1 }, new() { quantity = 2 }, new() { quantity = 3 }] }
        },
        { "18 01 1A 02 00 05 08 07 18 02", new UserAreaResponse { areaId = 7, areaItemIds = [1, 0, 5, 2] } },
        { "0A 02 10 01 10 00 0A 02 10 02", new UserShoplistList { entries = [new() { shopId = 1 }, new() { shopId = 2 }] } },
        // A message in two pieces, also within a map's entry, which may have its key behind its row or none.
        { "12 02 10 05 12 02 18 07", new UserGetResponse { userGamedata = new() { rank = 5, exp = 7 } } },
        { "0A 0A 12 02 08 02 08 02 12 02 10 09", new MasterBandExpTableMap { entries = new() { [2] = new() { level = 2, exp = 9 } } } },
        { "0A 02 12 00", new MasterBandExpTableMap { entries = new() { [0] = new() } } },
        { "", new AssetBundleInfo { bundles = [] } },
    };

    /// <summary>
    /// The expected message is on the right of each row. In the entry 12 02 08 02 08 02 12 02 10
    /// 09, for example, the row arrives as level 2, then comes the key 2, then exp 9, and both
    /// pieces must end up in one object.
    /// </summary>
    [Theory]
    [MemberData(nameof(Variants), DisableDiscoveryEnumeration = true)]
    public void Other_ways_to_write_a_message_mean_the_same(string hex, object message) =>
        Assert.Equivalent(message, Read(message.GetType(), Bytes(hex)), strict: true);

    /// <summary>
    /// Type to read, damaged bytes, and a part of the failure's text. Limits are those of the
    /// innermost holder: in 0A 04 12 05 ... the row claims five bytes and five do follow, but its
    /// entry has only two left. 08 80 80 80 80 10 is 2^32, one more than 32 bits hold. A number
    /// with ten bytes of FF before its end is one byte longer than -1, the longest valid one. A
    /// missing text key is refused, whereas Variants reads a missing numeric key as 0.
    /// </summary>
    public static TheoryData<Type, string, string> Damages => new()
    {
        { typeof(MasterBandExpTable), "08", "ends within" },
        { typeof(MasterBandExpTable), "08 80", "ends within" },
        { typeof(MasterMultiLiveDifficulty), "25 00 00 C0", "ends within" },
        { typeof(MasterBandExpTable), "08 FF FF FF FF FF FF FF FF FF FF 01", "doesn't end" },
        { typeof(MasterBandExpTable), "08 80 80 80 80 10", "too large" },
        { typeof(UserPostRequest), "2A 03 41 42", "longer than what holds it" },
        { typeof(UserPostRequest), "2A FF FF FF FF 07", "longer than what holds it" },
        { typeof(UserPostRequest), "2A FF FF FF FF FF FF FF FF FF 01", "longer than what holds it" },
        { typeof(MasterBandExpTableMap), "0A 04 12 05 08 02 10 05 08", "longer than what holds it" },
        { typeof(MasterBandExpTable), "00 00", "number 0" },
        { typeof(MasterBandExpTable), "7B 7C", "unknown kind" },
        { typeof(MasterBandExpTable), "7F", "unknown kind" },
        { typeof(MasterBandExpTable), "0A 01 05", "another kind" },
        { typeof(MasterBandExpTableMap), "0A 02 08 01 0A 02 08 01", "key" },
        { typeof(AssetBundleInfo), "12 02 12 00", "key" },
        { typeof(LiveCoreSettingsProtoData), "08 03", "GameStyle" },
    };

    /// <summary>
    /// Types and strings can be listed at discovery, so here each row may show up as a test of its
    /// own.
    /// </summary>
    [Theory]
    [MemberData(nameof(Damages))]
    public void Damaged_data_is_refused_with_its_place(Type type, string hex, string reason)
    {
        // Throws wants exactly this type, which works because Read keeps reflection from wrapping
        // the exception.
        var failure = Assert.Throws<DecodingException>(() => Read(type, Bytes(hex)));

        // The names in the text run from the innermost message outwards, so the type that was
        // asked for comes last. The position lies between 1 and the length of the data, both
        // included, which means that a row with empty data could not pass.
        Assert.Contains(reason, failure.Message);
        Assert.EndsWith($"of {type.Name})", failure.Message);
        Assert.InRange(failure.Position, 1, Bytes(hex).Length);
    }

    [Fact]
    public void A_failure_names_the_messages_around_it()
    {
        // Four levels deep: 0A 06 opens a training, 3A 04 its costs, 0A 02 one resource, and 08 80
        // starts a number whose last byte promises another.
        var failure = Assert.Throws<DecodingException>(() => Read(typeof(MasterTrainingList), Bytes("0A 06 3A 04 0A 02 08 80")));

        // Byte 8 counts from the start of the whole data; within the innermost message it would be
        // byte 2.
        Assert.Equal(
            "the data ends within a value (byte 8 of PlayerResource of PlayerResourceList of MasterTraining of MasterTrainingList)",
            failure.Message);
    }

    [Fact]
    public void Reading_into_a_message_adds_to_it()
    {
        // Each member stands for one case: areaId and actionSets don't occur in the data and must
        // stay, and areaItemIds gets one more element.
        var held = new UserAreaResponse { areaId = 3, areaItemIds = [1], actionSets = [new() { actionSetId = 9 }] };
        var before = held.areaItemIds;
        var codec = new QovProtoSerializer();
        var reader = new ProtoReader(Bytes("18 02"));

        // Goes to the codec directly, since it takes an object to fill, which Read has no way to
        // pass. The codec finds the type by its numeric key, so GetKeyImpl has to be asked first.
        var read = codec.Deserialize(codec.GetKeyImpl(typeof(UserAreaResponse)), held, reader);

        Assert.Same(held, read);
        Assert.Equivalent(new UserAreaResponse { areaId = 3, areaItemIds = [1, 2], actionSets = [new() { actionSetId = 9 }] },
            read, strict: true);
        // The collection held before still has its one element, so reading gave the message a new
        // one and did not change the old in place. Code that kept a reference to it sees no
        // change.
        Assert.Equal([1u], before);
    }

    [Fact]
    public void What_can_not_be_read_back_is_not_written()
    {
        // A null element is treated by list type: this one drops it and keeps the order of the
        // others, 1 and 2, while UserShoplistList below throws.
        var drawn = new UserGachaResponseList { entries = [new() { situationId = 1 }, null!, new() { situationId = 2 }] };

        Assert.Equal("0A0208010A020802", Convert.ToHexString(Serializer.Serialize(drawn)));
        Assert.Throws<ArgumentNullException>(() => Serializer.Serialize(new UserShoplistList { entries = [null!] }));
        // 3 is no value of GameStyle, and Damages shows that reading 08 03 is refused as well;
        // writing it would produce data that can't be loaded again.
        Assert.Throws<ArgumentOutOfRangeException>(
            () => Serializer.Serialize(new LiveCoreSettingsProtoData { gameStyle = (LiveCoreSettingsProtoData.GameStyle)3 }));
        // A type that isn't supported fails in both directions with the same exception, not as
        // damaged data.
        Assert.Throws<NotSupportedException>(() => Serializer.Serialize(new ExampleJson()));
        Assert.Throws<NotSupportedException>(() => Serializer.Deserialize<ExampleJson>([1, 2]));
    }

    [Fact]
    public void Keys_follow_the_names_without_regard_to_case_and_then_the_parts()
    {
        // The names are chosen to tell sort orders apart. By plain character codes MasterShopMap
        // would come before MasterShoplist, as capitals sort first; without regard to case, l
        // comes before m and it goes last of the five. Pairs and nested enums follow after the
        // messages, whatever their names.
        var codec = new QovProtoSerializer();
        Type[] inOrder =
        [
            typeof(AdditionalDLSettings), typeof(AppGetResponse), typeof(AssetBundleElement), typeof(AssetBundleInfo),
            typeof(MasterShoplist), typeof(MasterShopList), typeof(MasterShoplistList), typeof(MasterShoplistMap), typeof(MasterShopMap),
            typeof(UserUpdateInfo), typeof(KeyValuePair<string, AssetBundleElement>), typeof(KeyValuePair<ulong, BasicResoponse>),
            typeof(InAppCacheProtoData.LiveBoostModeForEvent), typeof(LiveCoreSettingsProtoData.GameStyle),
        ];
        var keys = inOrder.Select(codec.GetKeyImpl).ToList();

        // Sorting alone would let equal keys pass; the two ranges below rule them out for their
        // stretches and also show that no other type has a key in between.
        Assert.Equal(keys.Order(), keys);
        Assert.Equal(Enumerable.Range(keys[4], 5), keys[4..9]);
        Assert.Equal(Enumerable.Range(keys[10], 4), keys[10..]);
        // -1 means that a type has no key. That alone doesn't stop QovSerializer, which writes a
        // plain int in the last row of Messages.
        Assert.All([typeof(int), typeof(List<int>), typeof(AppGetRequest), typeof(WireTests)],
            type => Assert.Equal(-1, codec.GetKeyImpl(type)));
    }

    /// <summary>
    /// Closes the generic Deserialize over a type known only at run time. The lookup is by name
    /// alone, so a second public overload would make it ambiguous. DoNotWrapExceptions lets a
    /// DecodingException through as it is, where Invoke would otherwise throw a
    /// TargetInvocationException.
    /// </summary>
    static object? Read(Type type, byte[] data) => typeof(QovSerializer).GetMethod(nameof(QovSerializer.Deserialize))!
        .MakeGenericMethod(type).Invoke(Serializer, BindingFlags.DoNotWrapExceptions, null, [data], null);

    /// <summary>
    /// FromHexString accepts no spaces, so they are taken out first.
    /// </summary>
    static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));
}
