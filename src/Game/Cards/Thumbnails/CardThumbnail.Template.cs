/*
 * Builds the card thumbnail in two forms: Template makes the square one for lists, LeaningTemplate
 * the slanted plate. Both fill the same set of required parts, so the rest of the class can switch
 * a part without asking which form it has. Parts that the leaning form doesn't show are made all
 * the same but left off its plate. Much of either form starts hidden and appears only once a card
 * is set up and the part is wanted.
 */
namespace Lanelight.Cards;

partial class CardThumbnail
{
    /// <summary>
    /// Both forms make this many star pictures in advance; a card of higher rarity would need more
    /// of them and more room in both layouts.
    /// </summary>
    const int MostStars = 5;

    /// <summary>Frame, stars and attribute.</summary>
    public required SceneObject Face { get; init; }

    public required Sprite FrameSprite { get; init; }

    public required Sprite AttributeSprite { get; init; }

    /// <summary>
    /// Ordered from left to right.
    /// </summary>
    public required Sprite[] RarityStars { get; init; }

    /// <summary>The level, the skill level or the value that the list is sorted by.</summary>
    public required Label ValueLabel { get; init; }

    public required Label CountValueLabel { get; init; }

    public SceneObject CountValueContainer => CountValueLabel.Object;

    public required SceneObject NewIcon { get; init; }

    public required SceneObject SameMemberBonus { get; init; }

    public required SceneObject SelectedPointer { get; init; }

    /// <summary>
    /// Its tick has the same place as the empty ring of SelectedPointer, -66, 66, so a chosen card
    /// shows the tick where the ring was.
    /// </summary>
    public required SceneObject SelectedOnPointer { get; init; }

    public required SceneObject StoryEventEffectContainer { get; init; }

    /// <summary>Draws a leaning card; a square one has none, and no name.</summary>
    LeaningCard? Leaning { get; init; }

    Label? NameLabel { get; init; }

    public static SceneObject Template()
    {
        var frame = Picture("Frame", "frame_r_silver");
        var attribute = Picture("Attribute", "icon_attribute_happy", 40, 40).At(55, 55);
        // Stars stand 18 apart from the left: -57, -39, -21, -3 and 15.
        var stars = Enumerable.Range(0, MostStars)
            .Select(i => Picture($"Star{i}", "icon_rarity_yellow", 22, 22).At(-57 + 18 * i, -37)).ToArray();
        var face = Group("Face", [Picture("Shade", "frame_shade"), frame, attribute, .. stars.Select(star => star.Object)]);
        var thumbnail = new CardThumbnail
        {
            Face = face.Hidden(),
            FrameSprite = frame,
            AttributeSprite = attribute,
            RarityStars = stars,
            ValueLabel = Label("Value", Type.Strong.Sized(19).In(Palette.Paper)).ToTheRight().Within(130).At(-65, -59).Hidden(),
            CountValueLabel = Label("Count", Type.Strong.Sized(24).In(Palette.Paper)).ToTheLeft().Within(80).At(66, -57).Hidden(),
            NewIcon = NewMark(),
            SameMemberBonus = Tag("SameMemberBonus", "card_sameMemberBonus", 110).At(12, 86).Hidden(),
            SelectedPointer = Picture("Selectable", "radio_off_normal", 38, 38).At(-66, 66).Hidden(),
            SelectedOnPointer = SelectionCursor().Hidden(),
            StoryEventEffectContainer = Group("EventEffects"),
        };
        return Thumbnail(thumbnail,
            face,
            thumbnail.StoryEventEffectContainer,
            thumbnail.ValueLabel,
            thumbnail.CountValueLabel,
            thumbnail.NewIcon,
            thumbnail.SelectedPointer,
            thumbnail.SelectedOnPointer,
            thumbnail.SameMemberBonus);
    }

    /// <summary>The large form, for a card that stands by itself: a leaning plate some 200 wide, with the member's bust and name.</summary>
    public static CardThumbnail LeaningTemplate(string name, float width, float height, float slope = 0.13f)
    {
        // The sides slant, so the top edge is shifted right by lean and the bottom edge left by
        // it. A plate of 200 by 240 with slope 0.13 gives a lean of 15.6 and a top of 120.
        var (lean, top) = (height * slope / 2, height / 2);
        // Bounds for the texts near the bottom edge, hence moved left by lean: in the same example
        // left is 18 - 100 - 15.6 = -97.6 and right is 100 - 15.6 - 12 = 72.4.
        var (left, right) = (18 - width / 2 - lean, width / 2 - lean - 12);
        // One image serves both as the thumbnail's Texture and as the plate's Bust, so the picture
        // given to the thumbnail is the one the plate works with.
        var bust = Group("Bust").Hidden().Put(new Image());
        var plate = Group(name).Put(new LeaningCard { Bust = bust, Lean = slope, Width = width, Height = height });
        // Heights are counted up from the bottom edge: 53 - top is 53 above it. With left at -97.6
        // the stars begin at -83.6 and go on in steps of 20.
        var stars = Enumerable.Range(0, MostStars)
            .Select(i => Picture($"Star{i}", "icon_rarity_yellow", 24, 24).At(left + 14 + 20 * i, 53 - top)).ToArray();
        var white = Type.Strong.In(Palette.Paper);
        // Name and value share the lowest line. The name ends at left + width - 92 and the value
        // begins 60 before right, which leaves a gap of 2 at any width; change one of these
        // numbers only together with the others.
        var thumbnail = new CardThumbnail
        {
            Texture = bust,
            Leaning = plate,
            Face = Group("Face", [.. stars.Select(star => star.Object)]).Hidden(),
            FrameSprite = Picture("Frame", "frame_r_silver").Hidden(),
            AttributeSprite = Picture("Attribute", "icon_attribute_happy", 38, 38).At(26 - width / 2 + lean, top - 29),
            RarityStars = stars,
            NameLabel = Label("Name", white.Sized(22)).ToTheRight().Within(width - 92).At(left, 26 - top),
            ValueLabel = Label("Value", white.Sized(16)).ToTheLeft().Within(60).At(right, 24 - top).Hidden(),
            CountValueLabel = Label("Count", white.In(Palette.Sun).Sized(18)).ToTheLeft().Within(76).At(right + 3, 51 - top).Hidden(),
            NewIcon = NewMark().At(width / 2 + lean - 28, top - 2),
            SameMemberBonus = Group("SameMemberBonus"),
            SelectedPointer = Group("Selectable"),
            SelectedOnPointer = Group("Selected"),
            StoryEventEffectContainer = Group("EventEffects"),
        };
        // These appear and vanish with Face, the hidden frame aside. The value and the new mark
        // hang on the plate itself and are switched separately.
        thumbnail.Face.AddChildren(thumbnail.FrameSprite, thumbnail.AttributeSprite, thumbnail.NameLabel, thumbnail.CountValueLabel);
        var pressed = Picture("Pressed", "glow", width, height).Tinted(Palette.Paper.WithAlpha(0.6f)).Hidden();
        // The bonus, both selection marks and the event effects aren't added here, so switching
        // them on shows nothing on a leaning card.
        return plate.Object.AddChildren(bust, pressed, thumbnail.Face, thumbnail.ValueLabel, thumbnail.NewIcon)
            .Add(new BoxCollider()).Add(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 }).Put(thumbnail);
    }

    /// <summary>The pink ring with its tick, around the thumbnail's middle.</summary>
    public static SceneObject SelectionCursor() =>
        Group("Selected", Picture("Ring", "frame_chosen"), Picture("Tick", "mark_chosen").At(-66, 66));

    /// <summary>A word on a small yellow plate.</summary>
    public static SceneObject Tag(string name, Phrase word, float width = 58) => Group(name,
        Picture("Plate", "pill", width, 24).Tinted(Palette.Sun),
        Label("Text", Type.Strong.Sized(15).In(Palette.OfBand("solvin").Deep), word.Text).Within(width - 12));
}
