global using Lanelight.Engine;
global using Lanelight.Frame;
global using static Lanelight.Frame.Templates;
global using Type = Lanelight.Frame.Type;
global using ClickSEType = Lanelight.Frame.VaskUIButton.ClickSEType;
