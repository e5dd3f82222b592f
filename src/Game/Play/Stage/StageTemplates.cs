using System.Numerics;
using Lanelight.Client;

namespace Lanelight.Play;

/// <summary>Render queues of what lies behind the lanes, from back to front; the hall itself has the default one.</summary>
static class StageQueue
{
    public const int Curtains = 3150, Band = 3200, Crowd = 3300, Cover = 3400, BandBeforeCover = 3410, Papers = 3450, Cutins = 3500;
}

/// <summary>
/// Builds the hall of the song's band with all that moves in it. All of it is drawn behind the lanes: nothing hides a note.
/// </summary>
static class StageTemplates
{
    /// <summary>How much of the hall's picture shows over the night, so that it stays darker than any note.</summary>
    const float HallAlpha = 0.88f;

    public static readonly RenderLayer Back = RenderLayer.Named("RhythmGameUIBack");

    static readonly (float X, float Angle)[] Beams =
        [(60, -22), (210, 14), (330, -34), (470, 30), (864, -30), (1004, 34), (1124, -14), (1274, 22)];

    static readonly Color[] Rainbow =
        [.. new[] { "FF4C83", "FF9A3D", "FFE14A", "3FE0A0", "3DB4FF", "7F5CFF", "F08AE0" }.Select(static hex => Color.FromHex(hex))];

    static readonly AnimatorController SpeakerMotion = new(
        new Clip("idle", 0).Scale("", (0, 1)),
        new Clip("speaker_normal", 0.2f).Scale("", (0, new Vector2(1.12f, 1.04f)), (0.2f, Vector2.One, Ease.QuadOut)),
        new Clip("speaker_exciting", 0.4f)
            .Scale("", (0, new Vector2(1.25f, 0.94f)), (0.12f, new Vector2(0.94f, 1.12f)), (0.4f, Vector2.One, Ease.BackOut)),
        new Clip("speaker_continuous", 0.1f, loops: true)
            .Scale("", (0, new Vector2(1.08f, 1.02f)), (0.05f, Vector2.One), (0.1f, new Vector2(1.08f, 1.02f))));

    public static SpriteAtlas Atlas => PlayArt.Atlas("Atlas/Play/StageAtlas");

    /// <summary>The name under which the pictures of this play's hall are filed. Bands without a hall play in Nightvane's.</summary>
    public static string Hall => UserGameDataUtility.PictureNameOf(RhythmGameStartData.Instance.BandId) ?? "nightvane";

    /// <summary>The hall around the band. What moves with the zoom is drawn for the scale that it has during the play.</summary>
    public static InGameStageManager Build(InGameSDCharaContoller band)
    {
        var (background, speakers, papers) = (Background(), Speakers(), Papers());
        var lights = BottomLights(
            [.. Enumerable.Range(0, 12).Select(static i => new Vector2((i < 6 ? -1 : 1) * (642 - i % 6 * 58), -36))]);
        var root = Group("Root",
            Group("Hall", background, Lighting(), speakers, lights, band).Sized(1 / InGameStageManager.DEFAULT_SCALE));
        return Group("Stage", root, papers).Put(new InGameStageManager
        {
            TrsRoot = root,
            BgManager = background,
            PaperShower = papers,
            SpeakerController = speakers,
            StageBottomLight = lights,
        });
    }

    public static BgCoverManager Cover()
    {
        var cover = Fill("BgCover", Color.Black, 1500, 1100);
        var fader = new ColorFader { DefaultColor = Color.Black };
        return cover.Object.Add(Layer(StageQueue.Cover)).Add(fader).Put(new BgCoverManager { Sprite = cover, Fader = fader });
    }

    /// <summary>Lamps that shine upwards from these places.</summary>
    public static EffectStageLightManager BottomLights(Vector2[] places)
    {
        static ColorFader Lamp(Vector2 place, int i) => Light("glow", Color.White, 96, 150).At(place.X, place.Y).Object.Put(new ColorFader
        {
            DefaultColorTable = [.. Rainbow[(i % Rainbow.Length)..], .. Rainbow[..(i % Rainbow.Length)]],
            DefaultStyle = ColorFader.Style.Loop,
            DefaultDuration = 0.25f,
        });

        ColorFader[] faders = [.. places.Select(Lamp)];
        return Group("StageBottomLight", [.. faders.Select(static fader => fader.Object)])
            .Add(new Panel { StartingQueue = StageQueue.Band + 1, Alpha = 0.4f })
            .Put(new EffectStageLightManager { LightColorFaderArray = faders });
    }

    /// <summary>A panel that is drawn in one of the <see cref="StageQueue"/>s.</summary>
    public static Panel Layer(int queue, float alpha = 1) => new() { StartingQueue = queue, Alpha = alpha };

    /// <summary>A picture of the effects that adds its light to what lies behind.</summary>
    public static Sprite Light(string image, Color color, float width, float height) => new SceneObject(image).Put(new Sprite
    {
        Image = PlayArt.Atlas("Atlas/Play/EffectAtlas")[image],
        Color = color,
        Blend = Blend.Additive,
        Width = width,
        Height = height,
    });

    /// <summary>A picture of the stage in its own size, which turns about a point given in its units from the top left.</summary>
    public static Sprite Part(string name, string image, float pivotX, float pivotY)
    {
        var sprite = new SceneObject(name).Put(new Sprite { Image = Atlas[image] }).AtNaturalSize();
        sprite.Pivot = new Vector2(pivotX / sprite.Width, 1 - pivotY / sprite.Height);
        return sprite;
    }

    /// <summary>
    /// While the stage is far away, mirror images of the picture's edges fill the screen beside it. In a higher window, the
    /// uppermost and the lowest row of all three go on above and below them.
    /// </summary>
    static BgManager Background()
    {
        const float Wing = 230, WingShare = 0.13f, Rest = 140, Row = 0.002f;
        var picture = PlayTemplates.Whole("Picture", $"Images/BMS/Stage/{Hall}", Display.ManualWidth, 750);
        Image Part(int column, int row)
        {
            var (left, right) = column switch { < 0 => (WingShare, 0f), 0 => (0, 1), _ => (1, 1 - WingShare) };
            var (top, bottom) = row switch { < 0 => (1 - Row, 1f), 0 => (0, 1), _ => (0, Row) };
            return new SceneObject("Around").At(column * (Display.ManualWidth + Wing) / 2, row * (750 + Rest) / 2).Put(new Image
            {
                Texture = picture.Texture,
                Region = new(left, top, right, bottom),
                Width = column == 0 ? Display.ManualWidth : Wing,
                Height = row == 0 ? 750 : Rest,
            });
        }

        var fader = new ColorFader { ContainChildren = true };
        var hasFever = RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Multi;
        Image[] around = [Part(-1, 0), Part(1, 0), Part(-1, 1), Part(0, 1), Part(1, 1), Part(-1, -1), Part(0, -1), Part(1, -1)];
        return Group("Background", [picture, .. around.Select(static part => part.Object)])
            .Add(new Panel { Depth = -1, Alpha = HallAlpha }).Add(fader).Put(new BgManager
            {
                BgTextureObject = picture,
                Around = around,
                NormalBgTexture = picture.Texture!,
                FeverBgTexture = hasFever ? PlayArt.Picture($"Images/BMS/Stage/{Hall}_fever").Texture : picture.Texture!,
                ColorChanger = fader,
            });
    }

    static SceneObject Lighting()
    {
        Sprite[] columns = [.. Enumerable.Range(0, 18).Select(static i =>
        {
            var column = Part("Column", $"lamps_{Hall}", 7, 190).Placed(667 + (i % 2 * 2 - 1) * (344 + i / 2 * 34), 340);
            column.Alpha = 0.6f - i / 2 * 0.035f;
            return column;
        })];
        SceneObject[] beams = [.. Beams.Select(static (place, i) =>
        {
            var beam = Part("Beam", $"beam_{Hall}_{(i is 0 or 2 or 5 or 7 ? 1 : 2)}", 76, 28).Placed(place.X, 62);
            (beam.Object.Rotation, beam.Alpha) = (-place.Angle, 0.8f);
            return beam.Object;
        })];
        return Group("Lighting", [.. columns.Select(static column => column.Object), .. beams])
            .Add(new StageLighting { Beams = beams, Columns = columns });
    }

    static AnimatorControllerBase Speakers()
    {
        static Animator Tower(float x)
        {
            var tower = Part("Speaker", $"speaker_{Hall}", 50, 244).Placed(x, 408);
            tower.Color = new Color(0.75f, 0.75f, 0.8f);
            return tower.Object.Put(new Animator { Controller = SpeakerMotion });
        }

        Animator[] towers = [Tower(-2), Tower(Display.ManualWidth + 2)];
        return Group("Speakers", towers[0], towers[1]).Put(new AnimatorControllerBase { Animators = towers });
    }

    /// <summary>The system on the shower's own object only starts and stops those below it.</summary>
    static ParticleSystem Papers()
    {
        var shower = Overlays.Papers();
        foreach (var paper in shower.GetAllBelow<ParticleSystem>(withInactive: true))
            (paper.Loops, paper.PlaysByItself, paper.Rate, paper.Size) = (true, false, 4, (12, 24));
        return shower.Add(Layer(StageQueue.Papers, 0.8f)).Put(new ParticleSystem { PlaysByItself = false });
    }
}
