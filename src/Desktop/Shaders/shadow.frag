in vec2 darkAndHeight;

out vec4 colour;

void main()
{
    // What is under the ground throws no shadow onto it.
    if (darkAndHeight.y < -0.02)
        discard;
    colour = vec4(darkAndHeight.x, darkAndHeight.y / HEIGHT, 0.0, 1.0);
}
