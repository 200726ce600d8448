in vec2 vTexture;
uniform sampler2D uPicture;
out vec4 oColour;

// only the solid pixels of a mask count
void main()
{
    if (vTexture != vec2(0.) && texture(uPicture, vTexture).a < .5) discard;
    oColour = vec4(1.);
}
