namespace Lanelight.Cards;

partial class CardThumbnail
{
    const int MostStars = 5;

    /// <summary>Frame, stars and attribute.</summary>
    public required SceneObject Face { get; init; }

    public required Sprite FrameSprite { get; init; }

    public required Sprite AttributeSprite { get; init; }

    public required Sprite[] RarityStars { get; init; }

    /// <summary>The level, the skill level or the value that the list is sorted by.</summary>
    public required Label ValueLabel { get; init; }

    public required Label CountValueLabel { get; init; }

    public SceneObject CountValueContainer => CountValueLabel.Object;

    public required SceneObject NewIcon { get; init; }

    public required SceneObject SameMemberBonus { get; init; }

    public required SceneObject SelectedPointer { get; init; }

    public required SceneObject SelectedOnPointer { get; init; }

    public required SceneObject StoryEventEffectContainer { get; init; }

    public static SceneObject Template()
    {
        var frame = Picture("Frame", "frame_r_silver");
        var attribute = Picture("Attribute", "icon_attribute_happy", 40, 40).At(55, 55);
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

    /// <summary>The pink ring with its tick, around the thumbnail's middle.</summary>
    public static SceneObject SelectionCursor() =>
        Group("Selected", Picture("Ring", "frame_chosen"), Picture("Tick", "mark_chosen").At(-66, 66));

    /// <summary>A word on a small yellow plate.</summary>
    public static SceneObject Tag(string name, Phrase word, float width = 58) => Group(name,
        Picture("Plate", "pill", width, 24).Tinted(Palette.Sun),
        Label("Text", Type.Strong.Sized(15).In(Palette.OfBand("solvin").Deep), word.Text).Within(width - 12));
}
