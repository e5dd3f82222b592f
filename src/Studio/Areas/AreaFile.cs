/*
 * Parses one area's text into Data, which gets compiled, and into Cells and Spots, which action
 * sets use to find places. The constructor first makes sure that the required lines are there once
 * each, then reads the grid, and only then goes through all lines with Read, since spots and
 * spawns are checked against the grid. Each object placed on the way is remembered with its line,
 * so that later checks, such as those of AreaSteps, can blame the right one through LineOf.
 */
using System.Globalization;
using Lanelight.Protocol;

namespace Lanelight.Studio.Areas;

/// <summary>The text of one area, as assets/areas/README.md describes it. Reading stops at the first line that is wrong.</summary>
public sealed class AreaFile
{
    public const string Folder = "assets/areas";
    /// <summary>
    /// The grid's characters besides the digits 1 to 9, which are raised floor.
    /// </summary>
    public const char Floor = '.', Seat = 's', Blocked = '#';

    /// <summary>Units by which each digit of the grid raises the floor.</summary>
    const float StepHeight = 30;

    static readonly string[] Arrows = ["TopLeft", "TopRight", "BottomLeft", "BottomRight"];
    /// <summary>
    /// Sketch parses these as names of CharacterDirection, ignoring case, so each one must be a
    /// name there too.
    /// </summary>
    static readonly string[] Facings = ["right", "left", "down", "up"];
    static readonly string[] Needed = ["area", "size", "corner", "camera", "grid"];

    /// <summary>
    /// Filled by Placed alone; an object made in another way has no line to blame.
    /// </summary>
    readonly Dictionary<AreaObject, Line> lines = [];

    public AreaFile(string file, string text)
    {
        Name = Path.GetFileNameWithoutExtension(file);
        var all = Line.Parse(file, text);
        foreach (var word in Needed)
        {
            var found = all.FindAll(line => line.Name == word);
            if (found.Count != 1)
                throw new BadAssetException(file, found.LastOrDefault()?.Number ?? 1, $"an area needs exactly one line '{word}'");
        }
        Heading = all.Find(line => line.Name == "area")!;
        Id = (uint)Heading.Int(1);
        // Has to come before Read, because Contains and the indexer need Cells. The check above
        // guarantees that the line is found.
        Cells = ReadGrid(all.Find(line => line.Name == "grid")!);
        all.ForEach(Read);
    }

    /// <summary>The file's, which is also that of the folder with its pictures.</summary>
    public string Name { get; }

    public uint Id { get; }

    public Line Heading { get; }

    /// <summary>The grid's characters, by row and then by column.</summary>
    public string[] Cells { get; }

    /// <summary>The cells that action sets name.</summary>
    public Dictionary<string, Spot> Spots { get; } = [];

    /// <summary>
    /// Both lights are white unless a 'light' line changes them.
    /// </summary>
    public AreaData Data { get; } = new() { eveningLight = "FFFFFF", nightLight = "FFFFFF" };

    /// <summary>
    /// Sorted by ordinal comparison, so that the areas come in the same order on every machine,
    /// whatever order the folder lists them in.
    /// </summary>
    public static List<AreaFile> All(string folder = Folder) =>
    [
        .. Directory.EnumerateFiles(folder, "*.txt").Order(StringComparer.Ordinal)
            .Select(file => new AreaFile(file, File.ReadAllText(file))),
    ];

    /// <summary>All beyond the grid is blocked.</summary>
    public char this[IntVector2 cell] => Contains(cell) ? Cells[cell.y][cell.x] : Blocked;

    /// <summary>By how many steps a cell's floor is raised.</summary>
    public int StepsAt(IntVector2 cell) => StepsOf(this[cell]);

    public Line LineOf(AreaObject placed) => lines[placed];

    /// <summary>
    /// '3' gives 3; floor, seats and blocked cells give 0.
    /// </summary>
    static int StepsOf(char cell) => char.IsAsciiDigit(cell) ? cell - '0' : 0;

    /// <summary>
    /// The cast turns a negative number into a huge one, -1 into 4294967295, so that one comparison
    /// covers both ends. Cells[0] exists because ReadGrid refuses an empty grid.
    /// </summary>
    bool Contains(IntVector2 cell) => (uint)cell.y < Cells.Length && (uint)cell.x < Cells[0].Length;

    string[] ReadGrid(Line grid)
    {
        if (grid.Inner.Count == 0)
            throw grid.Wrong("the grid has no rows");
        // The first row sets the width that all others must have.
        Data.columns = grid.Inner[0].Words.Length;
        foreach (var row in grid.Inner)
        {
            if (row.Words.Length != Data.columns)
                throw row.Wrong($"{row.Words.Length} cells in a grid of {Data.columns} columns");
            // A cell is exactly one character. '0' is refused, as level floor is written '.'.
            if (Array.Find(row.Words, cell => cell is not [Floor or Seat or Blocked or (>= '1' and <= '9')]) is { } unknown)
                throw row.Wrong($"'{unknown}' is no cell: . s # or 1 to 9");
        }
        string[] cells = [.. grid.Inner.Select(row => string.Concat(row.Words))];
        // Row after row in a single list, so the cell at column c and row r has the index r *
        // columns + c. A '3' gives 90, a '.' gives 0.
        Data.heights = [.. string.Concat(cells).Select(cell => StepsOf(cell) * StepHeight)];
        return cells;
    }

    void Read(Line line)
    {
        // The number of words is part of each pattern, so a known line with a word too many or too
        // few ends in the default case.
        switch (line.Words)
        {
            // The constructor has read these two already; without this case they would count as
            // unknown.
            case ["area", _] or ["grid"]:
                break;
            case ["size", _, _]:
                Data.size = Point(line);
                break;
            case ["corner", _, _]:
                Data.corner = Point(line);
                break;
            case ["camera", _, _]:
                Data.camera = Point(line);
                break;
            case ["light", "evening", var colour]:
                Data.eveningLight = Colour(line, colour);
                break;
            case ["light", "night", var colour]:
                Data.nightLight = Colour(line, colour);
                break;
            // One line can place a piece many times: "scenery tree 1,2 3.5,4" adds two objects
            // named "tree".
            case ["scenery", var piece, _, ..]:
                Data.scenery.AddRange(line.Words[2..].Select(place => Placed(line, place, piece)));
                break;
            case ["spawn", var name, var place, ..] and { Length: <= 4 }:
                // Called only for its check: a spawn has to be on a whole cell of the grid, while
                // scenery, shops and exits may stand between cells or beyond it.
                Cell(line, place);
                Data.spawns.Add(Placed(line, place, name, height: line.Words.Length > 3 ? line.Double(3) : 0));
                break;
            case ["shop", _, var place, _]:
                Data.shops.Add(Placed(line, place, "", line.Int(1), line.Double(3)));
                break;
            case ["exit", _, var place, var arrow]:
                // The arrow is stored as the object's name, and the number of the area it leads to
                // as its id.
                Data.exits.Add(Placed(line, place, OneOf(line, arrow, Arrows), line.Int(1)));
                break;
            case ["spot", var name, var place, var facing]:
                AddSpot(line, name, new(Cell(line, place), OneOf(line, facing, Facings)));
                break;
            default:
                throw line.Wrong($"'{line.Text}' is no line of an area; see {Folder}/README.md");
        }
    }

    void AddSpot(Line line, string name, Spot spot)
    {
        // Raised cells and seats may be spots; only blocked ones may not.
        if (this[spot.Cell] == Blocked)
            throw line.Wrong($"nobody can stand at the spot '{name}': its cell is blocked");
        if (!Spots.TryAdd(name, spot))
            throw line.Wrong($"the spot '{name}' is there twice");
    }

    /// <summary>
    /// Each object of the area is made here, so that it also gets its entry in lines.
    /// </summary>
    AreaObject Placed(Line line, string place, string name, int id = 0, double height = 0)
    {
        var (column, row) = Place(line, place);
        var placed = new AreaObject { name = name, id = (uint)id, column = column, row = row, height = (float)height };
        lines[placed] = line;
        return placed;
    }

    IntVector2 Cell(Line line, string place)
    {
        var (column, row) = Place(line, place);
        var cell = new IntVector2((int)column, (int)row);
        // The casts cut off fractions, so 3.5 becomes 3, differs from what was written and is
        // refused.
        return cell.x == column && cell.y == row && Contains(cell)
            ? cell
            : throw line.Wrong($"{place} is no cell of the grid, which has {Data.columns} columns and {Cells.Length} rows");
    }

    /// <summary>
    /// The invariant culture reads "3.5,2" as 3.5 and 2 whatever the machine's language, and leaves
    /// the comma free to part the two.
    /// </summary>
    static (float Column, float Row) Place(Line line, string place) =>
        place.Split(',') is [var first, var second]
        && float.TryParse(first, CultureInfo.InvariantCulture, out var column)
        && float.TryParse(second, CultureInfo.InvariantCulture, out var row)
            ? (column, row)
            : throw line.Wrong($"'{place}' is no place: COLUMN,ROW");

    static AreaPoint Point(Line line) => new() { x = line.Int(1), y = line.Int(2) };

    /// <summary>
    /// The '#' is left out of the result, which gives it the same form as the default "FFFFFF".
    /// </summary>
    static string Colour(Line line, string word) =>
        word is ['#', .. { Length: 6 } digits] && digits.All(char.IsAsciiHexDigit) ? digits : throw line.Wrong($"'{word}' is no #RRGGBB");

    /// <summary>
    /// Case counts here: "Left" is refused where "left" is a choice.
    /// </summary>
    static string OneOf(Line line, string word, string[] choices) =>
        choices.Contains(word) ? word : throw line.Wrong($"'{word}' is none of {string.Join(", ", choices)}");

    /// <param name="Facing">Where one looks there: right, left, down or up.</param>
    public sealed record Spot(IntVector2 Cell, string Facing);
}
