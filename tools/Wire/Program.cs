/*
 * Turns a message of the game from encoded bytes into JSON or back, or lists the message names.
 * The arguments left after the option choose the branch, and each branch returns text that is
 * printed in one place. Reading and writing share the codec and the JSON options, and find the
 * message's type by reflection from its name. Input that can't be used ends with its message on
 * the error stream and exit code 1.
 */
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using Lanelight.Protocol;

const string Help = """
    Shows and makes the messages of the game:

      read MESSAGE HEX|FILE      prints a message as JSON
      write MESSAGE JSON|FILE    prints its bytes in hexadecimal
      list [TEXT]                names the messages, or those whose names contain the text

    With --enciphered, the bytes are those of a call's body or of a file as the device keeps it.
    Reading finds the right cipher; writing takes that of the calls, or --enciphered=Account or Records.
    """;

var ciphers = new Dictionary<string, AESCrypt>(StringComparer.OrdinalIgnoreCase)
{
    ["Calls"] = Ciphers.Calls,
    ["Account"] = Ciphers.Account,
    ["Records"] = Ciphers.Records,
    ["OldRecords"] = Ciphers.OldRecords,
};
// A member that the message doesn't have throws a JsonException, so a misspelt name in the JSON is
// reported rather than dropped.
var json = new JsonSerializerOptions
{
    WriteIndented = true,
    IgnoreReadOnlyProperties = true,
    DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    Converters = { new JsonStringEnumConverter() },
};
var codec = new QovProtoSerializer();

try
{
    // The option may stand anywhere among the arguments, since it is taken out before the patterns
    // are matched by position.
    var option = args.FirstOrDefault(argument => argument.StartsWith("--enciphered"));
    Console.WriteLine(args.Where(argument => argument != option).ToArray() switch
    {
        ["read", var message, var data] => Read(Find(message), Bytes(data), option),
        ["write", var message, var data] => Write(Find(message), data, option),
        ["list"] => List(""),
        ["list", var text] => List(text),
        _ => Help,
    });
    return 0;
}
catch (Exception failure)
    when (failure is DecodingException or JsonException or FormatException or ArgumentException or KeyNotFoundException)
{
    Console.Error.WriteLine(failure.Message);
    return 1;
}

string Read(Type message, byte[] data, string? enciphered)
{
    if (enciphered is null)
        return Decode(data);
    // A name given with the option plays no part here: each cipher is tried until one gives bytes
    // that also decode as this message. A null from DecryptBytes moves on to the next.
    foreach (var cipher in ciphers.Values)
        if (cipher.DecryptBytes(data, 0) is { } plain)
            try
            {
                return Decode(plain);
            }
            catch (DecodingException)
            {
                // Another cipher's key can leave bytes that only look deciphered.
            }
    throw new ArgumentException($"No cipher makes a {message.Name} of it");

    string Decode(byte[] plain) =>
        JsonSerializer.Serialize(codec.Deserialize(codec.GetKeyImpl(message), null, new(plain)), message, json);
}

string Write(Type message, string data, string? enciphered)
{
    using var writer = new ProtoWriter();
    var value = JsonSerializer.Deserialize(File.Exists(data) ? File.ReadAllText(data) : data, message, json);
    codec.Serialize(codec.GetKeyImpl(message), value, writer);
    var bytes = writer.ToArray();
    // Without "=" the split has one part, so Calls is used. The name's case doesn't matter, and an
    // unknown one throws the KeyNotFoundException that is caught above.
    if (enciphered is not null)
        bytes = ciphers[enciphered.Split('=') is [_, var name] ? name : "Calls"].Encrypt(bytes, 0)!;
    return Convert.ToHexString(bytes);
}

// A file of that name wins over hexadecimal text. Separators are dropped first, so "0A-1b 2C"
// gives three bytes, but the x of a 0x prefix stays and fails.
static byte[] Bytes(string data) =>
    File.Exists(data) ? File.ReadAllBytes(data) : Convert.FromHexString(string.Concat(data.Where(char.IsAsciiLetterOrDigit)));

static Type Find(string name) =>
    Messages().FirstOrDefault(message => message.Name == name)
    ?? throw new ArgumentException($"No message is called {name}. Try: list {name}");

static string List(string text) =>
    string.Join('\n', Messages().Select(message => message.Name)
        .Where(name => name.Contains(text, StringComparison.OrdinalIgnoreCase)).Order());

static IEnumerable<Type> Messages() =>
    typeof(QovSerializer).Assembly.GetTypes().Where(type => type.IsDefined(typeof(MessageAttribute), inherit: false));
