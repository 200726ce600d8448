in vec2 vTexture;
in vec4 vColour;
in vec2 vTone;
uniform sampler2D uPicture;
out vec4 oColour;
void main() { oColour = toned((vTexture == vec2(0.) ? vec4(1.) : texture(uPicture, vTexture)) * vColour, vTone); }
