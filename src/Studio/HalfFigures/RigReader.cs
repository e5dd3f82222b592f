/*
 * Builds the rig of one figure from the lines of the rig's text. ParametersIn runs first and once
 * for all figures; its result, with the rests of a person put in, goes to Read together with the
 * measures. Read makes a reader that lives for this one rig, and adds the lines from top to
 * bottom. Each line is used up word by word from the left, so the order of the calls that read
 * words is the grammar. Deformers, openings and parameters become indices, hence a line can only
 * refer to deformers and openings above it.
 */
using System.Numerics;
using Lanelight.Engine.Deforming;

namespace Lanelight.Studio.HalfFigures;

/// <summary>
/// Reads rig.txt for one figure: its measures fill in the numbers, and parts that it has no picture for must be optional.
/// </summary>
public sealed class RigReader
{
    /// <summary>
    /// These are also the positions of the two atlases in a costume's build data.
    /// </summary>
    public const int MemberSlot = 0, CostumeSlot = 1;

    readonly IReadOnlyDictionary<string, float> measures;
    readonly Func<int, string, bool> hasPicture;
    readonly RigParameter[] parameters;
    /// <summary>
    /// The place in the file is the index by which parts and other deformers refer to it, so the
    /// order must be kept.
    /// </summary>
    readonly OrderedDictionary<string, Deformer> deformers = [];
    readonly OrderedDictionary<string, Opening> openings = [];
    readonly List<RigPart> parts = [];
    Vector2? canvas;
    /// <summary>
    /// Belongs to the line being read: Read sets it before each Add, and the term "side" and the
    /// warp "mirror" use it.
    /// </summary>
    float side;

    RigReader(RigParameter[] parameters, IReadOnlyDictionary<string, float> measures, Func<int, string, bool> hasPicture) =>
        (this.parameters, this.measures, this.hasPicture) = (parameters, measures, hasPicture);

    public static RigParameter[] ParametersIn(List<Line> rig)
    {
        var parameters = new List<RigParameter>();
        // A parameter with "?" becomes two, one for each side. The order of the result gives the
        // indices that Factors hands out.
        foreach (var (line, _) in Sides.Expand(rig.Where(line => line.Name == "parameter")))
        {
            line.RefuseInner();
            if (line.Words is not ([_, _, _, _, _] or [_, _, _, _, _, "stepped"]))
                throw line.Wrong("expected: parameter NAME MIN MAX REST [stepped]");
            var (name, min, max, rest) = (line.Words[1], (float)line.Double(2), (float)line.Double(3), (float)line.Double(4));
            // Also catches a range that is upside down: from 1 to -1 no rest fits, as 0 is already
            // below 1.
            if (rest < min || rest > max)
                throw line.Wrong($"{name} rests outside its range");
            if (parameters.Exists(other => other.Name == name))
                throw line.Wrong($"{name} stands here twice");
            parameters.Add(new(name, min, max, rest, line.Words.Length > 5));
        }
        return [.. parameters];
    }

    /// <param name="hasPicture">Whether the figure has a picture of this name in this slot.</param>
    public static DeformRig Read(string file, List<Line> rig, RigParameter[] parameters, IReadOnlyDictionary<string, float> measures,
        Func<int, string, bool> hasPicture)
    {
        var reader = new RigReader(parameters, measures, hasPicture);
        // Parameters were read by ParametersIn and are skipped here, which is why Add doesn't
        // expect them.
        foreach (var (line, side) in Sides.Expand(rig.Where(line => line.Name != "parameter")))
        {
            reader.side = side;
            reader.Add(line);
        }
        return new(reader.canvas ?? throw new BadAssetException(file, 1, "a rig needs a line: canvas WIDTH HEIGHT"),
            parameters, [.. reader.deformers.Values], [.. reader.openings.Values], [.. reader.parts]);
    }

    void Add(Line line)
    {
        var words = new Words(line);
        switch (words.Next("a word"))
        {
            case "canvas":
                line.RefuseInner();
                canvas = Size(words);
                break;
            case "deformer":
                // The parent is looked up before the new name is declared, so a deformer can't
                // hang on itself or in a loop, and parents come before their children in the
                // array. Without "in" the parent is -1.
                Declare(deformers, line, words.Next("a name"),
                    new Deformer(words.Take("in") ? IndexIn(deformers, words, "deformer") : -1, WarpsOf(line)));
                break;
            case "opening":
                Declare(openings, line, words.Next("a name"), OpeningOf(words));
                break;
            case "part":
                AddPart(words);
                break;
            default:
                throw line.Wrong($"'{line.Name}' is none of: canvas, parameter, deformer, opening, part");
        }
        words.End();
    }

    void AddPart(Words words)
    {
        var id = words.Next("a name");
        if (!words.Take("in"))
            throw words.Line.Wrong("expected: part NAME in DEFORMER");
        // Without options a part shows the member's picture that has its own name.
        var part = new RigPart(id, MemberSlot, id, IndexIn(deformers, words, "deformer")) { Warps = WarpsOf(words.Line) };
        var isOptional = false;
        // Options come in any order. "optional" can be the last word, so there is a second look
        // for more words before an option is read.
        while (words.HasMore)
        {
            isOptional |= words.Take("optional");
            part = words.HasMore ? WithOption(part, words) : part;
        }
        if (parts.Exists(other => other.Id == id))
            throw words.Line.Wrong($"'{id}' stands here twice");
        // A warp without falloff moves the picture as a whole; ramps and domes would bend it.
        if (part.Fit == PartFit.Inside && part.Warps.Any(warp => warp.Falloff != Falloff.None))
            throw words.Line.Wrong("a picture inside an opening can only be moved as a whole");
        // Asked last, so mistakes in the options are reported even for a part that this figure
        // lacks. A part without a picture is left out if it is optional.
        if (hasPicture(part.Slot, part.Picture))
            parts.Add(part);
        else if (!isOptional)
            throw words.Line.Wrong($"a figure has no picture {part.Picture}.svg");
    }

    /// <summary>
    /// The last of equal options wins. "inside", "top" and "bottom" set the same two values, so a
    /// part has one opening at most.
    /// </summary>
    RigPart WithOption(RigPart part, Words words) => words.Next("an option") switch
    {
        "picture" => part with { Picture = words.Next("a picture") },
        "costume" => part with { Slot = CostumeSlot },
        "grid" => part with { Cell = Size(words) },
        "inside" => part with { Fit = PartFit.Inside, Opening = IndexIn(openings, words, "opening") },
        "top" => part with { Fit = PartFit.Top, Opening = IndexIn(openings, words, "opening") },
        "bottom" => part with { Fit = PartFit.Bottom, Opening = IndexIn(openings, words, "opening") },
        "outset" => part with { Outset = Number(words) },
        "shown" => part with { Shown = Factors(words) },
        var other => throw words.Line.Wrong($"'{other}' is none of: picture, costume, optional, grid, inside, top, bottom, outset, shown"),
    };

    Opening OpeningOf(Words words)
    {
        // The pair holds the left and the right end of the opening, not a point.
        var corners = Pair(words);
        if (corners.X >= corners.Y)
            throw words.Line.Wrong("an opening's left corner comes first");
        return new(corners.X, corners.Y, [.. words.Line.Inner.Select(line =>
        {
            var shape = new Words(line);
            if (shape.Next("an edge") is not ("top" or "bottom"))
                throw line.Wrong($"expected: top or bottom, {Opening.Heights} heights, factors");
            // The heights are read into an array at once, before Factors runs. Left lazy, they
            // would be read after the factors and take the wrong words.
            var read = new OpeningShape(line.Name == "top", [.. Enumerable.Range(0, Opening.Heights).Select(_ => Number(shape))],
                Factors(shape));
            shape.End();
            return read;
        })]);
    }

    /// <summary>
    /// Keeps the order of the lines.
    /// </summary>
    Warp[] WarpsOf(Line owner) => [.. owner.Inner.Select(line => WarpOf(new Words(line)))];

    Warp WarpOf(Words words)
    {
        // "turn" has one number, kept in X. "mirror" takes no number: it scales the width by the
        // side, so that one line serves both.
        var warp = words.Next("a warp") switch
        {
            "move" => new Warp(WarpKind.Move, Pair(words), []),
            "turn" => new Warp(WarpKind.Turn, new(Number(words), 0), []),
            "scale" => new Warp(WarpKind.Scale, Pair(words), []),
            "mirror" => new Warp(WarpKind.Scale, new(side, 1), []),
            var other => throw words.Line.Wrong($"'{other}' is none of: move, turn, scale, mirror"),
        };
        // The parts of a warp have a fixed order: its numbers, "about", "ramp" or "dome", then the
        // factors.
        if (words.Take("about"))
            warp = warp with { Pivot = Pair(words) };
        // A ramp reaches between two heights and leaves the last two numbers 0; a dome has a pair
        // and two sizes above 0.
        if (words.Take("ramp"))
            warp = warp with { Falloff = Falloff.Ramp, Reach = new(Pair(words), 0, 0) };
        else if (words.Take("dome"))
            warp = warp with { Falloff = Falloff.Dome, Reach = new(Pair(words), Positive(words), Positive(words)) };
        if (warp.Falloff == Falloff.Ramp && warp.Reach.X == warp.Reach.Y)
            throw words.Line.Wrong("a ramp needs two different heights");
        warp = warp with { Amount = Factors(words) };
        words.End();
        return warp;
    }

    /// <summary>NAME is its value, NAME:A..B a ramp from 0 at A to 1 at B, NAME=N is 1 at N and 0 at the next whole numbers.</summary>
    Factor[] Factors(Words words)
    {
        var factors = new List<Factor>();
        // Only a capital letter marks a factor. Names of parameters must begin with one and
        // options with a small letter, or "shown" couldn't tell where its factors end.
        while (words.HasMore && char.IsUpper(words.Peek[0]))
        {
            var word = words.Next("a factor");
            // "Name:0..1" falls into Name, 0 and 1, "Name=2" into Name and 2, and a bare name
            // stays one piece.
            var pieces = word.Split([":", "..", "="], StringSplitOptions.None);
            var index = Array.FindIndex(parameters, parameter => parameter.Name == pieces[0]);
            if (index < 0)
                throw words.Line.Wrong($"there is no parameter {pieces[0]}");
            // "Name=2" becomes two factors, one that rises from 1 to 2 and one that falls from 2
            // to 3, which together peak at 2. A range may run downwards, as in "Name:1..0", but
            // needs two different ends.
            factors.AddRange(pieces[1..].Select(piece => Number(words.Line, piece)).ToArray() switch
            {
                [] => [new(index)],
                [var from, var to] when from != to => [new(index, from, to)],
                [var value] when word.Contains('=') => (Factor[])[new(index, value - 1, value), new(index, value + 1, value)],
                _ => throw words.Line.Wrong($"'{word}' is none of: NAME, NAME:FROM..TO, NAME=NUMBER"),
            });
        }
        return [.. factors];
    }

    Vector2 Pair(Words words) => new(Number(words), Number(words));

    Vector2 Size(Words words) => new(Positive(words), Positive(words));

    float Positive(Words words) => Number(words) is > 0 and var size ? size : throw words.Line.Wrong("a size must be above 0");

    /// <summary>
    /// A word can be a product: where a figure's measure "width" is 120, "-0.5*width" gives -60. A
    /// term is tried as a number, then as a measure, and last as "side".
    /// </summary>
    float Number(Words words) => Number(words.Line, words.Next("a number"));

    /// <summary>Numbers and measures, multiplied where stars join them.</summary>
    float Number(Line line, string word) => word.Split('*').Aggregate(1f, (product, term) => product * (
        Line.IsNumber(term, out var value) ? (float)value
        : measures.TryGetValue(term, out var measure) ? measure
        : term == "side" ? side
        : throw line.Wrong($"'{term}' is neither a number nor a measure")));

    static void Declare<T>(OrderedDictionary<string, T> known, Line line, string name, T item)
    {
        if (!known.TryAdd(name, item))
            throw line.Wrong($"'{name}' stands here twice");
    }

    /// <summary>
    /// Finds only what has been declared so far, so moving a line in the rig above what it refers
    /// to breaks it.
    /// </summary>
    static int IndexIn<T>(OrderedDictionary<string, T> known, Words words, string kind)
    {
        var name = words.Next($"a {kind}");
        return known.IndexOf(name) is >= 0 and var index ? index : throw words.Line.Wrong($"no {kind} '{name}' stands above this line");
    }
}
