// Names that Raylib has as well; here they mean the game's own things.
global using Camera = Platform.Camera;
global using Mesh = Platform.Models.Mesh;
global using Model = Platform.Models.Model;
